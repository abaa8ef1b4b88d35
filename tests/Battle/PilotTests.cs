/*
 * Flies real stages from the design data and checks the buffs that pilots and their skills hand
 * out. Begin has to come first: it builds the document, creates the battle that the other helpers
 * and Dispose use, and lets it run for half a second. After that the tests alternate between
 * causing something and calling Run. Leader is looked up anew at each use, so after HandOver the
 * same checks look at the pilot who has taken over.
 */
namespace Zentor.Battle.Tests;

/// <summary>What the design data give to pilots, over a sea without enemies.</summary>
public sealed class PilotTests : IDisposable
{
    private BattleRunner _battle = null!;

    private ZWorld World => _battle.World;

    private ZEntity Leader => World.UserControl.Target!;

    public void Dispose() => _battle.Dispose();

    /// <summary>Somebody may have clicked to save the one who falls, a moment too late.</summary>
    [Fact]
    public void Whoever_leads_within_two_seconds_of_a_fall_cannot_be_hurt()
    {
        Begin();
        Leader.Death();
        Run(0.2);
        Assert.True(Is(ZEntityBuffs.ImmunityDamage));
        // The fall is 0.2 seconds old here and 0.4 after the change, so the successor still gets
        // the protection. The last check comes at 2.4 seconds, when it must be over.
        HandOver();
        Assert.True(Is(ZEntityBuffs.ImmunityDamage));
        Run(2);
        Assert.False(Is(ZEntityBuffs.ImmunityDamage));
    }

    [Fact]
    public void Toby_covers_whoever_leads_at_most_every_nine_seconds()
    {
        Begin(skill: 62010024);
        Run(2);
        Assert.True(IsCoveredAfterHit());
        HandOver();
        Assert.False(IsCoveredAfterHit());
        // The wait belongs to the team and not to the pilot: the second hit comes 0.3 seconds
        // after the first, on another leader, and finds no cover.
        Run(9);
        Assert.True(IsCoveredAfterHit());

        bool IsCoveredAfterHit()
        {
            // A hit is entered by hand, with the leader as both caster and receiver. Marking the
            // entity puts it up for handling in the frames that follow.
            Leader.Determines!.Add(new ZDetermineInfo { Attributes = ZDetermineInfo.KNC, Caster = Leader, Receiver = Leader });
            World.MarkDetermineEntity(Leader);
            Run(0.1);
            return Is(ZEntityBuffs.NoCollision);
        }
    }

    [Fact]
    public void Red_Ink_waits_until_a_strong_enemy_is_in_the_picture()
    {
        const int Cudgel = 70000003, Marked = 240;
        Begin(skill: 62010032);
        ZEntity enemy = World.NewEntity(ZentorDocument.Instance!.Units[Cudgel], new ZUnitLevel(new ZLevel(9), default),
            ZTransformData.Top(new FVector2(3, 14)), Fixed.Zero, null, 0);
        // Four seconds at y = 14 must leave no mark, then 0.1 seconds at y = 8 are enough for one.
        // Nothing but the place changes in between.
        Run(4);
        Assert.DoesNotContain(enemy.Buffs ?? [], buff => buff.ID == Marked);
        enemy.Transform!.worldPosition = new FVector2(3, 8);
        Run(0.1);
        Assert.Contains(enemy.Buffs!, buff => buff.ID == Marked);
    }

    private void Begin(int? skill = null)
    {
        const int EmptySea = 20100131;
        Design.AllDataSheet document = ZentorDocument.Instance = Design.DocumentBuilder.Build(Design.DocumentBuilder.FindSources());
        // The skill goes into the document before the battle is created.
        if (skill != null)
            document.BattleConfigs.Leader.PilotOverrideInfo = new() { Skills = { new Design.LevelID { ID = skill.Value, LV = 1 } } };
        _battle = new BattleRunner(EmptySea, 1);
        Run(0.5);
    }

    private void HandOver()
    {
        ZEntity before = Leader;
        World.Call(ZCalls.NextPilot);
        Run(0.2);
        // Without a real change of pilot, the checks that follow would pass or fail on the old
        // one.
        Assert.NotSame(before, Leader);
    }

    /// <summary>
    /// The battle's Run takes the frame at which to stop, not a number of frames. Fractions are cut
    /// off: 0.1 seconds are 3 frames.
    /// </summary>
    private void Run(double seconds) => _battle.Run(_battle.Frame + (int)(seconds * FixedTime.FramesPerSecond));

    private bool Is(int buff) => Leader.Attributes!.Buffs.Any(buff);
}
