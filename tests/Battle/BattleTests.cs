using System.Text.Json;
using Google.Protobuf;

namespace Zentor.Battle.Tests;

/// <summary>Whole battles, from the first frame to the result.</summary>
public sealed class BattleTests
{
    private static void UseCheckrun() =>
        ZentorDocument.Instance = JsonParser.Default.Parse<Design.AllDataSheet>(
            File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "checkrun.json")));

    /// <summary>One enemy comes down over an aircraft that stays where it is, rams it once a second and flies on.</summary>
    [Fact]
    public void A_small_stage_from_its_start_to_its_header()
    {
        UseCheckrun();
        using var runner = new BattleRunner(1, 12345);
        var hits = new List<int>();
        runner.Run(updated: () =>
        {
            if (runner.World.Commands.GotDamages.Count > 0)
                hits.Add(runner.Frame);
        });

        Assert.Equal([97, 129, 161], hits); // 6 of 8 units at 2 a second, from the frame after the AI's call
        Assert.Equal(BattleOutcome.Completed, runner.Outcome);
        Assert.Equal(290, runner.Frame); // gone below the area
        ZCalcuateScore score = runner.World.CalcuateScore!;
        Assert.Equal(0.1, (double)score.LeaderHPPercentage, 3);
        Assert.Equal(1000, score.StageTotalReputation);
        score.IncreaseQTESucceed();
        Assert.Equal(
            """{"FoundGold":0,"QTESucceedTimes":1,"ContinueTimes":0,"KillBossCount":0,"SurvivedSeconds":9,"TotalDamage":90}""",
            JsonSerializer.Serialize(score.ToJsonHeader()));
        Assert.Same(score, Core.GameData.GetData<ZCalcuateScore>(ZCalcuateScore.ScoreKey, null!));
    }

    [Theory]
    [InlineData(1 / 32f)]
    [InlineData(1 / 8f)]
    [InlineData(0.07f)]
    public void The_length_of_a_step_changes_nothing(float step)
    {
        UseCheckrun();
        using var runner = new BattleRunner(1, 12345);
        runner.Run(step: step);
        Assert.Equal(290, runner.Frame);
        Assert.Equal(0xa441c662b385ede2, runner.Hash);
    }

    public static TheoryData<string> Recorded =>
        [.. Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "Recorded")).Select(file => Path.GetFileName(file)).Order()];

    /// <summary>
    /// The first frame that differs points at the change. After a change on purpose, "workbench record FILE" renews the file.
    /// </summary>
    [Theory, MemberData(nameof(Recorded))]
    public void A_recorded_battle_goes_as_it_went(string file)
    {
        BattleRecording recording = BattleRecording.Read(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Recorded", file)));
        for (int flight = 1; flight <= 3; flight++)
        {
            int frame = recording.FirstDifference();
            Assert.True(frame == 0, $"flight {flight} differs at frame {frame} or up to 8 seconds before");
            using var left = new BattleRunner(recording); // break off a battle in the middle: the next one reuses its objects
            while (left.Frame < recording.Inputs.Count * flight / 4)
                left.Update();
        }
    }
}
