using Zentor.Battle;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The data that the parts of a result show.</summary>
/// <param name="Result">The server's answer for a flight, a race or flights by express. Other answers are shown as no reward.</param>
public readonly record struct UIBattleResult_Context(IZentorNetworkResult? Result, long MissionID, Design.Stage Stage, ZCalcuateScore Score)
{
    /// <summary>Values that all answers contain. TotalRanking is the grade, with 0 as the best.</summary>
    public readonly record struct Gain(int Prestige, double PrestigeBonus, int TotalPrestige, int TotalRanking, int WingmanExp);

    /// <summary>True when the player was shot down in a race. There is no reward then, but the place counts.</summary>
    public bool IsShotDown => Stage.SubType == Design.StageSubType.Pvp && Score.LeaderHP <= Fixed64.Zero;

    /// <summary>Null for other answers.</summary>
    public Gain? Gained => Result switch
    {
        NetStageResultAck ack => new(ack.Prestige, ack.PrestigeBonus, ack.TotalPrestige, ack.TotalRanking, ack.WingmanExp),
        NetPVPStageResultAck ack => new(ack.Prestige, ack.PrestigeBonus, ack.TotalPrestige, ack.TotalRanking, ack.WingmanExp),
        NetStageExpressAck ack => new(ack.Prestige, ack.PrestigeBonus, ack.TotalPrestige, ack.TotalRanking, ack.WingmanExp),
        _ => null,
    };

    /// <summary>Rewards for watching a film; empty for none.</summary>
    public RewardItem[]? AdReward => Result switch
    {
        NetStageResultAck ack => ack.AdReward,
        NetPVPStageResultAck ack => ack.AdReward,
        NetStageExpressAck ack => ack.AdReward,
        _ => null,
    };

    /// <summary>Pilots of the fleet, with 0 for an empty place. Null without a fleet.</summary>
    public IReadOnlyList<CoreID>? WingmanID => Result switch
    {
        NetPVPStageResultAck => ZUtility.GetPVPFleetEntity(0)?.WingmanList,
        NetStageResultAck or NetStageExpressAck => UIBattleResult_Utility.FlownFleet?.WingmanList,
        _ => null,
    };

    /// <summary>Aircraft of the leader.</summary>
    public CoreID LeaderID => Result switch
    {
        NetPVPStageResultAck => ZUtility.GetPVPFleetEntity(0)?.Leader?.FirstOrDefault(),
        NetStageResultAck or NetStageExpressAck => UIBattleResult_Utility.FlownFleet?.Leader?.FirstOrDefault(),
        _ => null,
    } ?? default;
}
