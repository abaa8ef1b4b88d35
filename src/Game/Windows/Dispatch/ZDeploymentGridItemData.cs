using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>One errand, with the crews that the player has chosen for it.</summary>
public sealed class ZDeploymentGridItemData(Design.Dispatch design, long dispatchID, long index) : DirtyControlData
{
    public const int MAX_DEPLOYMENT_TEAM = 3;

    public readonly Design.Dispatch Design = design;
    public readonly long DispatchID = dispatchID;

    /// <summary>Its place among the errands, from 1 on. Name and tab go by it.</summary>
    public readonly long Index = index;

    /// <summary>For each crew: the trade and tier that the errand would like.</summary>
    public readonly int[] TypeArray = new int[MAX_DEPLOYMENT_TEAM], TierArray = new int[MAX_DEPLOYMENT_TEAM];

    public readonly ZAircraftData?[] AirplaneArray = new ZAircraftData?[MAX_DEPLOYMENT_TEAM];
    public readonly ZPilotData?[] PilotArray = new ZPilotData?[MAX_DEPLOYMENT_TEAM];

    /// <summary>What each crew adds to the chance, in percent.</summary>
    public readonly double[] TeamChanceArray = new double[MAX_DEPLOYMENT_TEAM];

    public long DispatchEntityID;
    public eDispatchStatus State;

    /// <summary>In the servers' seconds.</summary>
    public long FinishTimeStamp;

    /// <summary>Stones for another errand in this place; below 1 for nothing.</summary>
    public long Cost;

    /// <summary>There is more than was promised.</summary>
    public bool IsExtraReward;

    /// <summary>The reward was claimed; the servers' next answer brings another errand.</summary>
    public bool IsMissionFinish;

    /// <summary>What the card shows at present, on its way to <see cref="Chance"/>.</summary>
    public float CurrentChance;

    public Action<ZDeploymentGridItemData>? _ButtonRefreshMissionOnClick;
    public Action<ZDeploymentGridItemData>? _ButtonReceiveRewardOnClick;

    /// <summary>The crews have come home while the card was looked at.</summary>
    public Action<ZDeploymentGridItemData>? _ActionMissionFinishOnClick;

    public int Number => (int)Math.Clamp(Design.Number, 0, MAX_DEPLOYMENT_TEAM);

    public float Chance => (float)TeamChanceArray.Sum();

    public bool IsFree => State == eDispatchStatus.eDispatchStatus_Standby;

    public bool HasCrew => Array.Exists(AirplaneArray, aircraft => aircraft != null) || Array.Exists(PilotArray, pilot => pilot != null);

    /// <summary>Whether every crew is complete.</summary>
    public bool IsReady => AirplaneArray.Take(Number).All(aircraft => aircraft != null) && PilotArray.Take(Number).All(pilot => pilot != null);

    /// <summary>Aircraft and pilot know the same trade, and it is the one that is wanted, as is the tier.</summary>
    public bool IsMatch(int team) => AirplaneArray[team]?.Design is { } aircraft && PilotArray[team]?.Design is { } pilot
        && aircraft.Label == pilot.Label && (int)aircraft.Label == TypeArray[team] && (int)aircraft.Tier == TierArray[team];

    /// <summary>Whoever was chosen may have been sold since, or have better parts.</summary>
    public void TakeAnew(Dictionary<long, ZAircraftData> aircraft, Dictionary<long, ZPilotData> pilots)
    {
        for (int team = 0; team < MAX_DEPLOYMENT_TEAM; team++)
        {
            AirplaneArray[team] = aircraft.GetValueOrDefault(AirplaneArray[team]?.Entity?.SerialNumber ?? 0);
            PilotArray[team] = pilots.GetValueOrDefault(PilotArray[team]?.Entity?.SerialNumber ?? 0);
        }
    }

    public void UpdateChance()
    {
        for (int team = 0; team < MAX_DEPLOYMENT_TEAM; team++)
            TeamChanceArray[team] = ScoreOf(AirplaneArray[team], PilotArray[team], TypeArray[team], TierArray[team]) * 100;
    }

    private double ScoreOf(ZAircraftData? aircraft, ZPilotData? pilot, int type, int tier)
    {
        double score = Design.AirplaneScore * LevelsOf(aircraft) + Design.WingmanScore * (pilot?.Entity?.Lv ?? 0);
        if (aircraft == null)
            return score;
        if (pilot != null && aircraft.Design.Label == pilot.Design.Label)
            score += Design.PairScore;
        if ((int)aircraft.Design.Label == type)
            score += Design.LableScore;
        if ((int)aircraft.Design.Tier == tier)
            score += Design.LableScore;
        return score;
    }

    /// <summary>Of all parts together.</summary>
    internal static int LevelsOf(ZAircraftData? aircraft) =>
        aircraft?.Entity is { } own ? own.EngineLv + own.ArmorLv + own.FireControlLv + own.GunLv + own.RocketLv + own.MissileLv : 0;
}
