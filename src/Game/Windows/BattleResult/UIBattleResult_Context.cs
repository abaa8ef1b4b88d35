using Zentor.Battle;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>What the pages of a result tell of. Each part gets a copy.</summary>
/// <param name="Result">The server's answer to a flight, a race or a sweep. Anything else brings nothing.</param>
public readonly record struct UIBattleResult_Context(IZentorNetworkResult? Result, long MissionID, Design.Stage Stage, ZCalcuateScore Score)
{
    /// <summary>What all answers have in common. The ranking is a grade, 0 the best.</summary>
    public readonly record struct Gain(int Prestige, double PrestigeBonus, int TotalPrestige, int TotalRanking, int WingmanExp);

    /// <summary>Out of a race before its end. Nothing was delivered, but the place counts.</summary>
    public bool IsShotDown => Stage.SubType == Design.StageSubType.Pvp && Score.LeaderHP <= Fixed64.Zero;

    /// <summary>Null without an answer.</summary>
    public Gain? Gained => Result switch
    {
        NetStageResultAck ack => new(ack.Prestige, ack.PrestigeBonus, ack.TotalPrestige, ack.TotalRanking, ack.WingmanExp),
        NetPVPStageResultAck ack => new(ack.Prestige, ack.PrestigeBonus, ack.TotalPrestige, ack.TotalRanking, ack.WingmanExp),
        NetStageExpressAck ack => new(ack.Prestige, ack.PrestigeBonus, ack.TotalPrestige, ack.TotalRanking, ack.WingmanExp),
        _ => null,
    };

    /// <summary>What a film brings besides; empty when there is none.</summary>
    public RewardItem[]? AdReward => Result switch
    {
        NetStageResultAck ack => ack.AdReward,
        NetPVPStageResultAck ack => ack.AdReward,
        NetStageExpressAck ack => ack.AdReward,
        _ => null,
    };

    /// <summary>Pilots of the fleet that flew; 0 stands for an empty seat. Null when there was no fleet.</summary>
    public IReadOnlyList<CoreID>? WingmanID => Result switch
    {
        NetPVPStageResultAck => ZUtility.GetPVPFleetEntity(0)?.WingmanList,
        NetStageResultAck or NetStageExpressAck => UIBattleResult_Utility.FlownFleet?.WingmanList,
        _ => null,
    };

    /// <summary>The leader's aircraft.</summary>
    public CoreID LeaderID => Result switch
    {
        NetPVPStageResultAck => ZUtility.GetPVPFleetEntity(0)?.Leader?.FirstOrDefault(),
        NetStageResultAck or NetStageExpressAck => UIBattleResult_Utility.FlownFleet?.Leader?.FirstOrDefault(),
        _ => null,
    } ?? default;
}
