using System.Text;
using Zentor.Game.Platform;
using Zentor.Networking;
using CurrencyCollect = Zentor.Game.Platform.QVAnalytics.CurrencyCollectSourceType;
using ResourceCollect = Zentor.Game.Platform.QVAnalytics.ResourceCollectSourceType;

namespace Zentor.Game.Client;

// The arena.
public sealed partial class ZClient
{
    /// <summary>Replaces all the player's arena fleets.</summary>
    public Task<NetPVPFleetChangeAck> PVPFleetChange(FleetPVP_t[] fleetList)
    {
        Log($"PVP Fleet Change, AccountID: {_AccountID}");
        return Try(() => Lobby.PVPFleetChange(new NetPVPFleetChange(GetHeader(), fleetList)));
    }

    /// <param name="stageID">Number of the arena's stage.</param>
    /// <param name="pvpId">Number of the current arena season of the player.</param>
    /// <param name="fleetIndex">Index of the arena fleet that flies.</param>
    /// <param name="opponentList">Accounts of the rivals; empty to let the server choose them.</param>
    public async Task<NetPVPStageEnterAck> PVPStageEnter(long stageID, long pvpId, int fleetIndex, long[] opponentList)
    {
        Log($"PVP Stage Enter, AccountID: {_AccountID}, StgaeID: {stageID}, PVPID: {pvpId}, FleetIndex: {fleetIndex}");
        QVAnalytics.MakeAccountSnapshot();
        NetPVPStageEnterAck ack =
            await Try(() => Lobby.PVPStageEnter(new NetPVPStageEnter(GetHeader(), stageID, pvpId, fleetIndex, opponentList)));
        if (ack.Succeed())
            QVAnalytics.LogPvPStarted(fleetIndex);
        return ack;
    }

    /// <summary>Like <see cref="StageResult"/>, with the player's place and the recorded flight against which rivals will race.</summary>
    public async Task<NetPVPStageResultAck> PVPStageResult(
        long stageID, int fleetIndex, int baseReputation, int gradeRank1, int gradeRank2, int gradeRank3,
        int totalKill, int totalMileage, int position, string gameData, object? extraData)
    {
        Log($"PVPStageResult AccountID: {_AccountID}, StgaeID: {stageID}, FleetIndex: {fleetIndex}, "
            + Grades(gradeRank1, gradeRank2, gradeRank3, totalKill, totalMileage, baseReputation));
        string json = ExtraData(extraData);
        Log($"PVPStageResult JsonData: {json}");
        QVAnalytics.MakeAccountSnapshot();
        NetPVPStageResultAck ack = await Try(() => Lobby.PVPStageResult(new NetPVPStageResult(
            GetHeader(json), stageID, fleetIndex, baseReputation, gradeRank1, gradeRank2, gradeRank3,
            totalKill, totalMileage, position, gameData)));
        if (ack.Succeed())
        {
            new ZentorEventItemEntityChangedArgs().SendEvent();
            new ZentorEventStageResultArgs(stageID).SendEvent();
            QVAnalytics.LogPvPEndedSuccess(fleetIndex, ack.TotalPrestige, ack.TotalRanking, totalKill, totalMileage, extraData);
            var summary = new StringBuilder($"PVPStageResult AccountID: {_AccountID}, StgaeID: {stageID} \n");
            AddRewards(summary, "AdReward", ack.AdReward);
            AddRewards(summary, "Reward", ack.Reward);
            Log($"{summary}DropCoin : {ack.DropCoin}\n");
        }

        return ack;
    }

    /// <summary>Day of the arena's season at the last request; 0 while the arena is closed.</summary>
    public int PVPDay { get; private set; }

    /// <summary>Asks for the arena's state. Codes below 0 stand for a state, such as closed, and aren't shown to the player.</summary>
    public async Task<NetPVPInfoAck> GetPVPInfo()
    {
        Log($"Get PVPInfo, AccountID: {_AccountID}");
        NetPVPInfoAck ack = await Try(() => Lobby.GetPVPInfo(new NetPVPInfo(GetHeader())));
        if (ack.Succeed() && Account is { } account
            && Array.FindIndex(ack.Current, entry => entry.accID == account.ID.ID) is var own and >= 0)
        {
            QVAnalytics.LastKnownPlayerPvpRank = ack.Current[own].rank;
        }

        PVPDay = ack.Succeed() ? ack.PVP_Day : 0;
        if (ack.YesterdayStarRewards is [_, ..])
            SendResourceEvents(); // it has paid what was left in yesterday's chests
        new ZentorEventPVPInfoReceivedArgs(ack).SendEvent();
        return ack;
    }

    /// <param name="playerAccID">Account of the player whose fleet is shown.</param>
    /// <param name="isMaster">True when the player was chosen in the world ranking.</param>
    public Task<NetGetPVPPlayerViewAck> GetPVPPlayerView(long playerAccID, bool isMaster)
    {
        Log($"Get PVPPlayerView, AccountID: {_AccountID}, PlayerAccID: {playerAccID}");
        return Try(() => Lobby.GetPVPPlayerView(new NetGetPVPPlayerView(GetHeader(), playerAccID, isMaster)));
    }

    /// <summary>Claims a chest for stars in the group ranking.</summary>
    public Task<NetPVPStarRewardAck> PVPStarReward(int rewardIDX)
    {
        Log($"PVP star reward, AccountID: {_AccountID}");
        return Trade(
            () => Lobby.PVPStarReward(new NetPVPStarReward(GetHeader(), rewardIDX)),
            CurrencyCollect.PvP_StarChest, rcType: ResourceCollect.PvP_StarChest, events: [new ZentorEventPVPStarRewardReceivedArgs()]);
    }

    /// <summary>Claims a chest for a rank in the world ranking.</summary>
    public Task<NetPVPRankRewardAck> PVPRankReward(int _RewardIDX)
    {
        Log($"PVP rank reward, AccountID: {_AccountID} Index: {_RewardIDX}");
        return Trade(
            () => Lobby.PVPRankReward(new NetPVPRankReward(GetHeader(), _RewardIDX)),
            CurrencyCollect.PvP_RankReward, rcType: ResourceCollect.PvP_RankReward, events: [new ZentorEventPVPRankRewardReceivedArgs()]);
    }

    public Task<NetPVPDailyRewardAck> PVPDailyReward()
    {
        Log($"PVP daily reward, AccountID: {_AccountID}");
        return Trade(
            () => Lobby.PVPDailyReward(new NetPVPDailyReward(GetHeader())),
            CurrencyCollect.PvP_DailyReward, rcType: ResourceCollect.PvP_DailyReward,
            events: [new ZentorEventPVPDailyRewardReceivedArgs()]);
    }

    /// <summary>Claims the rewards that are left from a season that is over.</summary>
    public Task<NetPVPExpiredRewardAck> PVPExpiredReward()
    {
        Log($"PVP expired reward, AccountID: {_AccountID}");
        return Trade(
            () => Lobby.PVPExpiredReward(new NetPVPExpiredReward(GetHeader())),
            CurrencyCollect.PvP_PreviousSeasons, rcType: ResourceCollect.PvP_PreviousSeasons,
            events: [new ZentorEventPVPExpiredRewardReceivedArgs()]);
    }
}
