using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>A dispatch mission, with the teams that the player has chosen.</summary>
public sealed class ZDeploymentGridItemData(Design.Dispatch design, long dispatchID, long index) : DirtyControlData
{
    public const int MAX_DEPLOYMENT_TEAM = 3;

    public readonly Design.Dispatch Design = design;
    public readonly long DispatchID = dispatchID;

    /// <summary>Number of the mission, from 1. Its name and tab depend on it.</summary>
    public readonly long Index = index;

    /// <summary>Preferred type and tier for each team.</summary>
    public readonly int[] TypeArray = new int[MAX_DEPLOYMENT_TEAM], TierArray = new int[MAX_DEPLOYMENT_TEAM];

    public readonly ZAircraftData?[] AirplaneArray = new ZAircraftData?[MAX_DEPLOYMENT_TEAM];
    public readonly ZPilotData?[] PilotArray = new ZPilotData?[MAX_DEPLOYMENT_TEAM];

    /// <summary>Percentage that each team adds to the chance.</summary>
    public readonly double[] TeamChanceArray = new double[MAX_DEPLOYMENT_TEAM];

    public long DispatchEntityID;
    public eDispatchStatus State;

    /// <summary>In the servers' seconds.</summary>
    public long FinishTimeStamp;

    /// <summary>Price in stones for replacing the mission; below 1 for free.</summary>
    public long Cost;

    /// <summary>True when there is an extra reward.</summary>
    public bool IsExtraReward;

    /// <summary>True when the reward was claimed. The servers' next answer replaces the mission.</summary>
    public bool IsMissionFinish;

    /// <summary>The chance that the card shows while it changes to <see cref="Chance"/>.</summary>
    public float CurrentChance;

    public Action<ZDeploymentGridItemData>? _ButtonRefreshMissionOnClick;
    public Action<ZDeploymentGridItemData>? _ButtonReceiveRewardOnClick;

    /// <summary>Called when the teams come back while the card is shown.</summary>
    public Action<ZDeploymentGridItemData>? _ActionMissionFinishOnClick;

    public int Number => (int)Math.Clamp(Design.Number, 0, MAX_DEPLOYMENT_TEAM);

    public float Chance => (float)TeamChanceArray.Sum();

    public bool IsFree => State == eDispatchStatus.eDispatchStatus_Standby;

    public bool HasCrew => Array.Exists(AirplaneArray, aircraft => aircraft != null) || Array.Exists(PilotArray, pilot => pilot != null);

    /// <summary>True when all teams are complete.</summary>
    public bool IsReady =>
        AirplaneArray.Take(Number).All(aircraft => aircraft != null) && PilotArray.Take(Number).All(pilot => pilot != null);

    /// <summary>True when aircraft and pilot have the same type, and type and tier are the preferred ones.</summary>
    public bool IsMatch(int team) =>
        AirplaneArray[team]?.Design is { } aircraft && PilotArray[team]?.Design is { } pilot
        && aircraft.Label == pilot.Label && (int)aircraft.Label == TypeArray[team] && (int)aircraft.Tier == TierArray[team];

    /// <summary>Updates the chosen aircraft and pilots, which may have been sold or upgraded.</summary>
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

    /// <summary>Sum of the levels of all parts.</summary>
    internal static int LevelsOf(ZAircraftData? aircraft) =>
        aircraft?.Entity is { } own ? own.EngineLv + own.ArmorLv + own.FireControlLv + own.GunLv + own.RocketLv + own.MissileLv : 0;
}
