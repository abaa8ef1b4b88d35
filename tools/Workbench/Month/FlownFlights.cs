using System.Text.Json;
using Zentor.Battle;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Workbench.Battles;
using AircraftInfo = Zentor.Design.AircraftInfo;

namespace Zentor.Workbench.Month;

/// <summary>Results of stages flown by an ordinary pilot with a given fleet. Each is flown once and then remembered.</summary>
/// <param name="hand">Null for an ordinary one.</param>
internal sealed class FlownFlights(AllDataSheet document, SlowHand? hand)
{
    private readonly Dictionary<string, Flown> _known = [];
    private readonly BattleConfig _places = document.BattleConfigs.Clone();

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

    public int Count => _known.Count;

    /// <param name="stage">The stage's id.</param>
    /// <param name="fleet">The leader, two wingmen and two supports, or fewer.</param>
    /// <param name="seed">Another seed gives another flight.</param>
    public Flown Fly(long stage, IReadOnlyList<AirplaneEntity> fleet, int seed = 1)
    {
        string key =
            $"{stage} {seed} {string.Join(' ', fleet.Select(aircraft => $"{aircraft.Template}:{string.Concat(Levels(aircraft))}"))}";
        return _known.TryGetValue(key, out Flown? known) ? known : _known[key] = FlyAnew(stage, fleet, seed);
    }

    public Flown Fly(long stage, RealFleet fleet, int seed = 1)
    {
        string key = $"{stage} {seed} {fleet}";
        if (_known.TryGetValue(key, out Flown? known))
            return known;
        ZentorDocument.Instance = document;
        return _known[key] = Fly(stage, seed, fleet.ConfigFor(stage));
    }

    private static int[] Levels(AirplaneEntity aircraft) =>
        [aircraft.EngineLv, aircraft.ArmorLv, aircraft.FireControlLv, aircraft.GunLv, aircraft.RocketLv, aircraft.MissileLv];

    /// <summary>The fleet's might as its window shows it.</summary>
    public int Might(IReadOnlyList<AirplaneEntity> fleet)
    {
        Choose(fleet);
        return BattleData.Might(document);
    }

    private Flown FlyAnew(long stage, IReadOnlyList<AirplaneEntity> fleet, int seed)
    {
        Choose(fleet);
        ZentorDocument.Instance = document;
        return Fly(stage, seed, null);
    }

    private Flown Fly(long stage, int seed, ZWorldConfig? config)
    {
        using var runner = new BattleRunner(stage, seed, config, new PilotInWind(new Autopilot(Autopilot.OrdinaryEyes, hand)));
        runner.Run(10 * 60 * FixedTime.FramesPerSecond);
        ZCalcuateScore score = runner.World.CalcuateScore!;
        return new Flown(runner.Outcome == BattleOutcome.Completed,
            score.StageTotalReputation, score.StageGrade1, score.StageGrade2, score.StageGrade3,
            score.KillEnemy, (int)(double)score.Mileage, JsonSerializer.Serialize(score.ToJsonHeader()),
            runner.World.Recorder?.Replay.ToBase64String() ?? "", runner.Frame, BattleReport.Left(runner.World));
    }

    private void Choose(IReadOnlyList<AirplaneEntity> fleet)
    {
        BattleConfig battle = _places.Clone();
        AircraftInfo[] places = [battle.Leader, .. battle.Wingmans, .. battle.Supports];
        foreach ((AircraftInfo place, AirplaneEntity aircraft) in places.Zip(fleet))
        {
            place.AircraftID = aircraft.Template;
            place.EngineLV = aircraft.EngineLv;
            place.ArmorLV = aircraft.ArmorLv;
            place.FireControlLV = aircraft.FireControlLv;
            place.MachineGunLV = aircraft.GunLv;
            place.RocketLV = aircraft.RocketLv;
            place.MissleLV = aircraft.MissileLv;
        }

        foreach (AircraftInfo empty in places.Skip(fleet.Count))
        {
            battle.Wingmans.Remove(empty);
            battle.Supports.Remove(empty);
        }

        document.BattleConfigs = battle;
    }
}
