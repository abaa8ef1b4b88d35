using System.Text;
using System.Text.Json;
using Zentor.Game.Platform;
using Zentor.Networking;

namespace Zentor.Game.Client;

// Entry and result of stages, and the fleets that fly there.
public sealed partial class ZClient
{
    public async Task<NetStageEnterAck> StageEnter(long stageID, EFleetType fleetType, int fleetIndex)
    {
        Log($"Stage Enter, AccountID: {_AccountID}, StgaeID: {stageID}, FleetType: {fleetType}, FleetIndex: {fleetIndex}");
        QVAnalytics.MakeAccountSnapshot();
        NetStageEnterAck ack = await Try(() => Lobby.StageEnter(new NetStageEnter(GetHeader(), stageID, fleetType, fleetIndex)));
        Log($"Stage Entered, StgaeID: {stageID}, FleetType: {fleetType}, FleetIndex: {fleetIndex}");
        if (ack.Succeed())
        {
            new ZentorEventStageEnterArgs().SendEvent();
            QVAnalytics.LogMissionStarted(stageID, fleetType, fleetIndex);
        }

        return ack;
    }

    /// <summary>Pays to continue a lost battle.</summary>
    public Task<NetStageContinueAck> StageContinue(long stageID) => Trade(
        () => Lobby.StageContinue(new NetStageContinue(GetHeader(), stageID)), cuType: QVAnalytics.CurrencyUseSourceType.Restore_HP);

    /// <param name="stageID">The stage that was entered.</param>
    /// <param name="fleetType">The same as at the entry.</param>
    /// <param name="fleetIndex">The same as at the entry.</param>
    /// <param name="baseReputation">Score of the battle.</param>
    /// <param name="gradeRank1">The grade for time.</param>
    /// <param name="gradeRank2">The grade for enemies shot down.</param>
    /// <param name="gradeRank3">The grade for hit points kept.</param>
    /// <param name="totalKill">Enemies shot down.</param>
    /// <param name="totalMileage">Distance flown.</param>
    /// <param name="extraData">The battle's result header; null after a story.</param>
    public async Task<NetStageResultAck> StageResult(
        long stageID, EFleetType fleetType, int fleetIndex, int baseReputation, int gradeRank1, int gradeRank2, int gradeRank3,
        int totalKill, int totalMileage, object? extraData)
    {
        Log($"StageResult AccountID: {_AccountID}, StgaeID: {stageID}, FleetType: {fleetType}, FleetIndex: {fleetIndex}, "
            + Grades(gradeRank1, gradeRank2, gradeRank3, totalKill, totalMileage, baseReputation));
        string json = ExtraData(extraData);
        Log($"StageResult JsonData: {json}");
        QVAnalytics.MakeAccountSnapshot();
        NetStageResultAck ack = await Try(() => Lobby.StageResult(new NetStageResult(
            GetHeader(json), stageID, fleetType, fleetIndex, baseReputation, gradeRank1, gradeRank2, gradeRank3, totalKill, totalMileage)));
        if (ack.Succeed())
        {
            var summary = new StringBuilder($"StageResultAck AccountID: {_AccountID}, StgaeID: {stageID} \n");
            AddRewards(summary, "FirstReward", ack.FirstReward);
            AddRewards(summary, "AdReward", ack.AdReward);
            AddRewards(summary, "BonusReward", ack.BonusReward);
            AddRewards(summary, "StageReward", ack.StageReward);
            AddRewards(summary, "SReward", ack.SReward);
            Log($"{summary}DropCoin : {ack.DropCoin}\n");
            new ZentorEventItemEntityChangedArgs().SendEvent();
            new ZentorEventStageResultArgs(stageID).SendEvent();
            QVAnalytics.LogMissionEndedSuccess(stageID, fleetType, fleetIndex,
                ack.TotalPrestige, ack.TotalRanking, totalKill, totalMileage, extraData);
        }

        return ack;
    }

    /// <param name="stageIDList">Empty for all stages of the kind.</param>
    /// <param name="subType">The kind of stage.</param>
    public Task<NetStageStatusAck> StageStatus(IReadOnlyList<long> stageIDList, int subType) =>
        Try(() => Lobby.StageStatus(new NetStageStatus(GetHeader(), [.. stageIDList], subType)));

    /// <summary>Sweeps a cleared stage without flying it.</summary>
    /// <param name="stageID">A stage that has been passed.</param>
    /// <param name="fleetType">Which fleet gets the experience.</param>
    /// <param name="fleetIndex">The fleet's place.</param>
    /// <param name="itemCount">How many times; each takes a ticket.</param>
    public async Task<NetStageExpressAck> StageExpress(long stageID, EFleetType fleetType, int fleetIndex, int itemCount)
    {
        Log($"StageExpress, account ID: {_AccountID}, type: {stageID}, fleetType: {fleetType}, fleetIndex: {fleetIndex}, itemCount: {itemCount}");
        NetStageExpressAck ack =
            await Try(() => Lobby.StageExpress(new NetStageExpress(GetHeader(), stageID, fleetType, fleetIndex, itemCount)));
        if (ack.Succeed())
        {
            SendResourceEvents();
            new ZentorEventArgs(EGameEvent.STAGE_EXPRESSED).SendEvent();
        }

        return ack;
    }

    /// <summary>Replaces all fleets of the type.</summary>
    public async Task<NetFleetChangeAck> FleetChange(EFleetType fleetType, IReadOnlyList<Fleet_t> fleetList)
    {
        Log($"Fleet Change, AccountID: {_AccountID}, FleetType: {fleetType}");
        NetFleetChangeAck ack = await Try(() => Lobby.FleetChange(new NetFleetChange(GetHeader(), fleetType, [.. fleetList])));
        if (ack.Succeed())
        {
            Log($"Fleet Changed, FleetType: {fleetType}");
            new ZentorEventFleetChangeArgs().SendEvent();
        }

        return ack;
    }

    private static string Grades(int time, int kill, int hp, int totalKill, int totalMileage, int baseReputation) =>
        $"Grade Time: {time}, Grade Kill: {kill}, Grade HP: {hp}, Totla Kill: {totalKill}, Total Mileage: {totalMileage}, baseReputation: {baseReputation}";

    private static string ExtraData(object? data) => data == null ? "" : JsonSerializer.Serialize(data, data.GetType(), _json);

    private static void AddRewards(StringBuilder summary, string title, RewardItem[] rewards)
    {
        summary.Append($"======== {title} ======== \n");
        foreach (RewardItem reward in rewards)
            summary.Append($"{reward.cid.CombinedID} => {reward.num} \n");
    }
}
