/*
 * Races the player against rivals who are only recorded ZReplay traces. A test writes traces as
 * entries of frame, key and value and stores them under KEY_PVP_PLAYER_INFO before the battle is
 * built. The standings have a ZReplayBehaviour row for each racer, and the player's own is the one
 * whose Source is the world's Recorder. Setting values on that recorder therefore moves the player
 * in the standings without any flying. The remaining tests cover rules of single stages and what
 * happens after a loss.
 */
using System.Numerics;
using Zentor.Battle;
using Zentor.Game.BattleView;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Tests.BattleView;

public sealed class RaceTests
{
    private const long Arena = 20100121, Crosswind = 20100123, Unarmed = 20100124;

    /// <summary>The buff that the leader's skill gives.</summary>
    private const int Umbrella = 21;

    [Fact]
    public void Who_overtakes_climbs_and_a_damaged_trace_keeps_nobody_on_the_ground()
    {
        // Mileage 10 from frame 0 puts this rival ahead of a player who has just started, and the
        // entry at frame 10,000 makes the trace last far longer than the test.
        ZReplay ahead = new() { DataList = [new(0, ZReplay.ValueKeys.Mileage, 10), new(10_000, ZReplay.ValueKeys.Mileage, 5)] };
        using var battle = new BattleScene(Arena, before: () => GameData.SetData(ZDefine.KEY_PVP_PLAYER_INFO, new List<SPVPGameData>
        {
            new(1, "Rubbish", 0, 0, "no trace at all"),
            new(2, "Ahead", 0, 0, ahead.ToBase64String()),
        }));
        // The row without a name is the player's. A trace that can't be read comes last, but
        // doesn't keep the battle from starting.
        Assert.Equal(["1 Ahead", "2 ", "3 Rubbish"], Standings());

        battle.Game.Do(battle.Scene.PauseImmediate);
        Assert.False(battle.Scene.IsPause); // rivals don't wait
        Assert.DoesNotContain(battle.Display.Object.AllBelow<UIButton>(), button => button.Object.Name == "Pause");

        // Being home outranks any mileage, so this alone must lift the player to the first place.
        battle.World.Recorder!.SetValue(ZReplay.ValueKeys.Phase, ZReplay.ValueKeys.Complete);
        battle.Game.Wait(1);
        Assert.Equal(["1 ", "2 Ahead", "3 Rubbish"], Standings());
        Assert.Empty(battle.Game.Errors);

        string[] Standings() => [.. battle.Display.Object.AllBelow<ZReplayBehaviour>()
            .OrderBy(row => row.Rank).Select(row => $"{row.Rank} {row.Source.Target.PlayerName}")];
    }

    [Fact]
    public void Who_is_home_or_down_has_the_final_place_at_once()
    {
        // One rival is under way and the other is home from frame 0. Home, the player must be
        // first even beside the other finisher; shot down, third behind both.
        ZReplay ahead = new() { DataList = [new(0, ZReplay.ValueKeys.Mileage, 10)] },
            homeInTheSameFrame = new() { DataList = [new(0, ZReplay.ValueKeys.Phase, ZReplay.ValueKeys.Complete)] };
        using var battle = new BattleScene(Arena, before: () => GameData.SetData(ZDefine.KEY_PVP_PLAYER_INFO, new List<SPVPGameData>
        {
            new(1, "Ahead", 0, 0, ahead.ToBase64String()),
            new(2, "Level", 0, 0, homeInTheSameFrame.ToBase64String()),
        }));
        ZReplayBehaviour own = battle.Display.Object.AllBelow<ZReplayBehaviour>().Single(row => row.Source == battle.World.Recorder);
        // Repeated 0.3 seconds apart, because the limit of one change a second, which holds for
        // racers who are level, must not delay a final place.
        for (int moment = 0; moment < 3; moment++)
        {
            Assert.Equal((1, 3), (PlaceAt(ZReplay.ValueKeys.Complete), PlaceAt(ZReplay.ValueKeys.Dead)));
            battle.Game.Wait(0.3);
        }

        int PlaceAt(int phase)
        {
            battle.World.Recorder!.SetValue(ZReplay.ValueKeys.Phase, phase);
            // Writes the value at once, so that a single step is enough for the row to show it.
            battle.World.Recorder.RecordLastFrameImmediate();
            battle.Game.Step();
            return own.Rank;
        }
    }

    /// <summary>Each hit puts one ahead, and the next moment the other.</summary>
    [Fact]
    public void Who_is_level_with_a_rival_changes_places_once_a_second_at_most()
    {
        const int Half = ZReplay.PERCENTAGE_RESOLUTION / 2;
        // The rival stays in the boss phase with the boss at exactly half, so 100 more or less on
        // the player's side decides who leads.
        ZReplay level =
            new() { DataList = [new(0, ZReplay.ValueKeys.BossHP, Half), new(0, ZReplay.ValueKeys.Phase, ZReplay.ValueKeys.BossHP)] };
        using var battle = new BattleScene(Arena, before: () =>
            GameData.SetData(ZDefine.KEY_PVP_PLAYER_INFO, new List<SPVPGameData> { new(1, "Level", 0, 0, level.ToBase64String()) }));
        ZReplayBehaviour own = battle.Display.Object.AllBelow<ZReplayBehaviour>().Single(row => row.Source == battle.World.Recorder);
        battle.World.Recorder!.SetValue(ZReplay.ValueKeys.Phase, ZReplay.ValueKeys.BossHP);
        int changes = 0;
        for (int i = 0; i < 180; i++)
        {
            int before = own.Rank;
            // The sign turns every five steps: plus for 0 to 4, minus for 5 to 9. In 180 steps
            // that makes 35 turns, of which at most 4 may show as changes of place in about three
            // seconds.
            battle.World.Recorder.SetValue(ZReplay.ValueKeys.BossHP, Half + (i / 5 % 2 == 0 ? 100 : -100));
            battle.Game.Step();
            changes += own.Rank == before ? 0 : 1;
        }

        Assert.InRange(changes, 0, 4);
    }

    /// <summary>One rival repeats the player's own earlier flight, with the same engines. There are ten pictures a second.</summary>
    [Fact]
    public void Nobody_stands_behind_a_rival_who_is_level_all_the_way()
    {
        string earlier;
        // The block ends the first battle before the second begins; only the text of its trace
        // lives on.
        using (var battle = new BattleScene(Arena))
        {
            battle.Game.Wait(15);
            earlier = battle.World.Recorder!.Replay.ToBase64String();
        }

        using var again = new BattleScene(Arena, before: () =>
            GameData.SetData(ZDefine.KEY_PVP_PLAYER_INFO, new List<SPVPGameData> { new(1, "Earlier", 0, 0, earlier) }));
        ZReplayBehaviour own = again.Display.Object.AllBelow<ZReplayBehaviour>().Single(row => row.Source == again.World.Recorder);
        // A hundred pictures of 0.1 seconds are 10 seconds, less than the 15 that were recorded,
        // so the rival's trace doesn't run out.
        for (int picture = 0; picture < 100; picture++)
        {
            again.Game.Step(0.1);
            Assert.Equal(1, own.Rank);
        }
    }

    [Fact]
    public void The_result_tells_everybodys_time_also_of_those_who_still_fly()
    {
        // The entries are deliberately not in the expected order. Traces have 32 frames a second:
        // Down falls after 64 / 32 = 2 seconds, and Late is home after 600.5.
        using var battle = new BattleScene(Arena, before: () => GameData.SetData(ZDefine.KEY_PVP_PLAYER_INFO, new List<SPVPGameData>
        {
            new(1, "Made up", 0, 0, ""),
            new(2, "Down", 0, 0, Ends(ZReplay.ValueKeys.Dead, 64)),
            new(3, "Late", 0, 0, Ends(ZReplay.ValueKeys.Complete, 32 * 600 + 16)),
            new(4, "Early", 0, 0, Ends(ZReplay.ValueKeys.Complete, 1)),
        }));
        battle.Lose();
        battle.Game.Wait(1);
        IReadOnlyList<ZWorldBehaviour.Racer> standings =
            GameData.GetData<IReadOnlyList<ZWorldBehaviour.Racer>>(ZWorldBehaviour.StandingsKey, null)!;
        // Finishers come first by their time, then Made up, then the player, who has lost, and
        // last the one who fell earlier.
        Assert.Equal(["Early", "Late", "Made up", "", "Down"], standings.Select(racer => racer.Name));
        Assert.Equal(battle.World.CalcuateScore!.PVPRank, 1 + standings.ToList().FindIndex(racer => racer.IsPlayer));
        // A trace counts from frame 0 but the race from StartTime, which therefore has to be taken
        // off the 600.5 seconds.
        Assert.Equal(600.5 - (double)battle.World.CalcuateScore.StartTime, standings[1].Time!.Value.TotalSeconds, 3);

        // Builds a trace that ends in the given way: at the last frame it stores the frame number
        // under that key and makes the key the phase.
        static string Ends(int how, int frame) => new ZReplay
        {
            DataList = [new(0, ZReplay.ValueKeys.Mileage, 900), new(frame, how, frame), new(frame, ZReplay.ValueKeys.Phase, how)],
        }.ToBase64String();
    }

    [Fact]
    public void Who_was_shot_down_stays_so_when_the_boss_comes()
    {
        using var battle = new BattleScene(Arena);
        battle.Lose();
        battle.Game.Wait(55);
        // Makes sure that the boss is really there; without it, the unchanged phase and music
        // below would prove nothing.
        Assert.Contains(battle.World.Entities, entity => entity.Tags.Any(ZTags.BOSS));
        Assert.Equal((ZReplay.ValueKeys.Dead, "battle"),
            (battle.World.Recorder!.GetValue(ZReplay.ValueKeys.Phase), AudioManager.CurrentBGM));
    }

    [Fact]
    public void A_course_without_skills_and_with_half_the_armour_is_so_for_each_pilot()
    {
        using var battle = new BattleScene(Unarmed);
        ZBattleSkillButton button = battle.Display.Object.GetBelow<ZBattleSkillButton>()!;
        ZEntity leader = battle.Scene.MainEntity!;
        // The second round repeats the checks after the formation button has put another aircraft
        // in the lead.
        for (int pilot = 0; pilot < 2; pilot++)
        {
            ZEntity aircraft = battle.Scene.MainEntity!;
            battle.Game.Do(() => battle.World.Call(ZCalls.Skill)); // directly, without the button that locks itself
            Input.Post(new InputEvent(InputKind.KeyDown, Key: Key.Space));
            battle.Game.Wait(0.5);
            Assert.True(button is { IsLocked: true, fillAmount: 1, m_Button.Interactable: false });
            Assert.DoesNotContain(aircraft.Buffs!, buff => buff.ID == Umbrella);
            Assert.Equal((Fixed64)(-1), aircraft.Attributes!.BuffedReduceDamageValue);
            battle.Game.Do(battle.Display.OnFormationClicked);
            battle.Game.Wait(1);
        }

        // Proves that the lead did change, so that the loop hasn't tested the same aircraft twice.
        Assert.NotSame(leader, battle.Scene.MainEntity);
        Assert.Empty(battle.Game.Errors);
    }

    [Fact]
    public void A_gust_takes_the_aircraft_aside_and_lets_it_go()
    {
        using var battle = new BattleScene(Crosswind);
        Assert.Equal(0, Aside(), 0.1f);
        Assert.True(Comes(() => Aside() > 1), "no wind");
        Assert.True(Comes(() => Aside() < 0.1f), "it never ends");

        // Polls for up to 100 * 0.1 = 10 seconds, since the moment of the gust isn't fixed here.
        // The condition is read once more at the end, so a change during the last wait still
        // counts.
        bool Comes(Func<bool> what)
        {
            for (int i = 0; i < 100 && !what(); i++)
                battle.Game.Wait(0.1);
            return what();
        }

        // How far the aircraft is from where it is steered, along x only; the sign is kept, so a
        // push towards smaller x wouldn't count as wind.
        float Aside() => (float)(battle.Scene.MainEntity!.Transform!.worldPosition.x - battle.World.UserControl.MoveTo.x);
    }

    [Fact]
    public void The_standings_are_out_of_sight_until_the_race_begins()
    {
        using var battle = new BattleScene(Arena, settled: false, waits: true);
        battle.Game.Wait(1); // the aircraft comes in
        RectTransform rows = battle.Display.Object.GetBelow<ZReplayManager>()!.Rect;
        // Centre plus half the size is the right edge of the rows; at 0 or less, nothing of them
        // reaches into the picture.
        Assert.True(rows.ToWorld(new Vector3(rows.Area.Centre + rows.Area.Size / 2, 0)).X <= 0);
    }
}
