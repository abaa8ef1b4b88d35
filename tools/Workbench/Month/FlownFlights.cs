using System.Text.Json;
using Zentor.Battle;
using Zentor.Design;
using Zentor.Workbench.Battles;

namespace Zentor.Workbench.Month;

/// <summary>Results of stages flown by an ordinary pilot with a given fleet. Each is flown once and then remembered.</summary>
/// <param name="hand">Null for an ordinary one.</param>
internal sealed class FlownFlights(AllDataSheet document, SlowHand? hand)
{
    private readonly Dictionary<string, Flown> _known = [];

    public sealed record Flown(bool Won, int Reputation, int Grade1, int Grade2, int Grade3,
        int Kills, int Mileage, string Header, string Trace, int Frames, double Left);

    /// <summary>Whether a rival's trace was at the goal before.</summary>
    public static bool IsFaster(string? trace, Flown flown)
    {
        if (!ZReplay.TryFromBase64String(trace ?? "", out ZReplay? replay))
            return false;
        using (replay)
            return !flown.Won || replay.DataList!.Exists(sample =>
                sample.Key == ZReplay.ValueKeys.Complete && sample.Value > 0 && sample.Value < flown.Frames);
    }

    /// <param name="stage">The stage's id.</param>
    /// <param name="seed">Another seed gives another flight.</param>
    public Flown Fly(long stage, RealFleet fleet, int seed = 1)
    {
        string key = $"{stage} {seed} {fleet}";
        if (_known.TryGetValue(key, out Flown? known))
            return known;
        ZentorDocument.Instance = document;
        return _known[key] = Fly(stage, seed, fleet.ConfigFor(stage));
    }

    private Flown Fly(long stage, int seed, ZWorldConfig config)
    {
        using var runner = new BattleRunner(stage, seed, config, new PilotInWind(new Autopilot(Autopilot.OrdinaryEyes, hand)));
        runner.Run(10 * 60 * FixedTime.FramesPerSecond);
        ZCalcuateScore score = runner.World.CalcuateScore!;
        return new Flown(runner.Outcome == BattleOutcome.Completed,
            score.StageTotalReputation, score.StageGrade1, score.StageGrade2, score.StageGrade3,
            score.KillEnemy, (int)(double)score.Mileage, JsonSerializer.Serialize(score.ToJsonHeader()),
            runner.World.Recorder?.Replay.ToBase64String() ?? "", runner.Frame, BattleReport.Left(runner.World));
    }
}
