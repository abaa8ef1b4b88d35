/*
 * Plays a team of one leader and two wingmen and checks who is steered when members die, when
 * control is passed on and when the team continues after its defeat. The constructor puts the
 * wingmen into the battle config, a test may add further rows, and Begin then creates the team and
 * starts the stage, so rows added later would miss the team's creation. Deaths and changes of
 * control are read after some frames have run, not at once.
 */
namespace Zentor.Battle.Tests;

public sealed class TeamTests : IDisposable
{
    private readonly Arena _arena = new();

    private ZWorld World => _arena.World;
    private List<ZEntity> Members => World.MainTeam!.Wingmans;

    public TeamTests()
    {
        _arena.Rows.Wingmen[1] = new Design.Wingman();
        for (int i = 0; i < 2; i++)
            _arena.Rows.BattleConfigs.Wingmans.Add(
                new Design.AircraftInfo { AircraftID = 1, EngineLV = 1, ArmorLV = 1, FireControlLV = 1, WingManID = 1 });
    }

    public void Dispose() => _arena.Dispose();

    private void Begin()
    {
        World.CreateTeam(new FVector2(0, -4), World.Config.Team, Fixed.Half, out _);
        World.PlayStage();
    }

    [Fact]
    public void Control_goes_round_until_nobody_is_left_and_a_continue_begins_anew()
    {
        _arena.Rows.Buffs[7] = new Design.Buff { MinDT = 3, Immunity = new() { Damage = 1 } };
        _arena.Rows.BattleConfigs.TeamCtrl = new Design.TeamControl { DefaultContinueBuffs = { 7 } };
        Begin();
        Assert.Equal([false, true, true], Members.Select(member => member.IsInactive));
        World.UserControl.MoveTo = new FVector2(2, 3);
        // A copy keeps the aircraft and their places in the team for comparison, whatever happens
        // to the live list.
        ZEntity[] first = [.. Members];

        first[1].Death();
        _arena.Frames(2);
        Assert.Same(first[2], World.UserControl.Target); // also the death of a waiting aircraft changes the steered one
        // Control steps from the third member round to the first, since the second is dead. When
        // the first dies too, the third is the last one left and takes over at the MoveTo place.
        Assert.Same(first[0], Next());
        first[0].Death();
        _arena.Frames(2);
        Assert.Same(first[2], World.UserControl.Target);
        Assert.Equal(new FVector2(2, 3), first[2].Transform!.worldPosition);
        Assert.False(World.Flags.Any(ZWorldFlags.TeamDefeated));
        first[2].Death();
        _arena.Frames(2);
        Assert.True(World.Flags.Any(ZWorldFlags.TeamDefeated));

        // A continue takes back the defeat, puts three living members into the world and starts
        // control at the first again, with the buffs from DefaultContinueBuffs.
        World.ContinueTeam(new FVector2(0, -4));
        _arena.Frames(1);
        Assert.False(World.Flags.Any(ZWorldFlags.TeamDefeated));
        Assert.Equal(3, Members.Count(member => !member.IsDead && World.Entities.Contains(member)));
        Assert.All(Members, member => Assert.True(member.Attributes!.Buffs.Any(ZEntityBuffs.ImmunityDamage))); // for a moment
        Assert.Same(Members[0], World.UserControl.Target);
        Assert.Same(Members[1], Next());

        // Passes control on and runs one frame before reading the target, as the change needs a
        // frame to show.
        ZEntity? Next()
        {
            World.ForwardControl();
            _arena.Frames(1);
            return World.UserControl.Target;
        }
    }

    [Fact]
    public void Who_is_called_as_the_leader_falls_takes_over_alone()
    {
        Begin();
        ZEntity[] members = [.. Members];
        members[0].Death();
        _arena.Frames(1);
        // The leader's death already calls for a successor. The call in between must not move
        // control a second step, which would skip members[1] and end at members[2].
        World.Call(ZCalls.NextPilot);
        _arena.Frames(2);
        Assert.Same(members[1], World.UserControl.Target);
    }

    [Fact]
    public void A_support_without_a_skill_of_its_own_has_none()
    {
        _arena.Rows.Airplanes[1].SupportID = 7;
        // Two supports share one row with a single indexed skill: the first gets it, the second
        // has no entry at its index and keeps the default.
        _arena.Rows.TeamSupports[7] = new Design.TeamSupport { IndexedSkills = { new Design.DelayedID { S = 5, T = 1.5 } } };
        for (int i = 0; i < 2; i++)
            _arena.Rows.BattleConfigs.Supports.Add(_arena.Rows.BattleConfigs.Wingmans[0].Clone());
        Begin();
        Assert.Equal([new ZDelayedID(1.5, 5), default], World.MainTeam!.Supports.Select(support => support.Skill));
    }
}
