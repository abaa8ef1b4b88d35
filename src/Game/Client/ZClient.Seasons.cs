/*
 * Sends the lobby requests for passes, the season and its missions, and reports what they change
 * to analytics. The two loading methods go through TryAndCache without forcing a refresh, each
 * under its own cache key. The claims and the level purchase go through Try and share one order:
 * snapshot of the account, request, then, only after a successful answer, the resource events and
 * the resource flow log. A failed answer is handed back to the caller with no event sent and
 * nothing logged as a flow.
 */
using Zentor.Game.Platform;
using Zentor.Networking;
using CurrencyCollect = Zentor.Game.Platform.QVAnalytics.CurrencyCollectSourceType;
using CurrencyUse = Zentor.Game.Platform.QVAnalytics.CurrencyUseSourceType;
using ResourceCollect = Zentor.Game.Platform.QVAnalytics.ResourceCollectSourceType;

namespace Zentor.Game.Client;

// Passes, the season and its missions.
public sealed partial class ZClient
{
    /// <summary>
    /// Ids of the latest GetAllPassInfo call. PassCache is one key for whatever list was asked, so
    /// this field tells whether its answer fits. It holds the caller's array itself: pass a new
    /// array for other ids instead of changing the old one.
    /// </summary>
    private long[] _askedPasses = [];

    /// <summary>Loads the state of these passes. The answer is cached for a minute, until "GetAllPassInfo" is dropped.</summary>
    public Task<NetGetAccPassInfoAck> GetAllPassInfo(long[] _passIDList)
    {
        // The comparison includes the order: after [1, 2], a call with [2, 1] drops the cache and
        // asks again.
        if (!_askedPasses.AsSpan().SequenceEqual(_passIDList))
            SetCacheDirty(PassCache);
        // Set before the answer arrives, so a call with the same ids in the meantime doesn't drop
        // the cache again.
        _askedPasses = _passIDList;
        return TryAndCache(PassCache, () => Lobby.GetAllPassInfo(new NetGetAccPassInfo(GetHeader(), _passIDList)), false);
    }

    /// <summary>Collects all rewards of a track up to a level.</summary>
    public async Task<NetObtainPassRewardsAck> ObtainPassRewards(long _passID, PassRewardType _rewardType, int _tarIndex)
    {
        // Must come before the request, while the account is still without the rewards;
        // LogResourceFlow below is given sources but no amounts.
        QVAnalytics.MakeAccountSnapshot();
        NetObtainPassRewardsAck ack =
            await Try(() => Lobby.ObtainPassRewards(new NetObtainPassRewards(GetHeader(), _passID, (int)_rewardType, _tarIndex)));
        if (ack.Succeed())
        {
            SendResourceEvents();
            if (_rewardType == PassRewardType.Free)
                QVAnalytics.LogResourceFlow(CurrencyCollect.Elite_Pass_Reward_Free, rcType: ResourceCollect.Elite_Pass_Reward_Free);
            else
                QVAnalytics.LogResourceFlow(CurrencyCollect.Elite_Pass_Reward, rcType: ResourceCollect.Elite_Pass_Reward);
        }

        return ack;
    }

    /// <summary>Buys levels up to this one.</summary>
    public async Task<NetSeasonLvUpgradeAck> SeasonLvUpgrade(long seasonID, int tarLv)
    {
        QVAnalytics.MakeAccountSnapshot();
        NetSeasonLvUpgradeAck ack = await Try(() => Lobby.SeasonLvUpgrade(new NetSeasonLvUpgrade(GetHeader(), seasonID, tarLv)));
        if (ack.Succeed())
        {
            Log($"SeasonLvUpgrade: {seasonID}");
            SendResourceEvents();
            // Names only a use of currency, whereas the reward claims name sources of what was
            // collected.
            QVAnalytics.LogResourceFlow(cuType: CurrencyUse.Upgrade_Elite_Pass_Level);
        }

        return ack;
    }

    public Task<NetSeasonInfoAck> SeasonInfo() => TryAndCache(SeasonCache, () => Lobby.SeasonInfo(new NetSeasonInfo(GetHeader())), false);

    /// <summary>Claims the rewards of finished missions, all of the same kind.</summary>
    public async Task<NetGetMissionRewardAck> GetMissionReward(long[] missionEntityIDArray)
    {
        QVAnalytics.MakeAccountSnapshot();
        NetGetMissionRewardAck ack = await Try(() => Lobby.GetMissionReward(new NetGetMissionReward(GetHeader(), missionEntityIDArray)));
        if (ack.Succeed())
        {
            SendResourceEvents();
            // Only the first mission decides how the whole claim is logged, hence the need for a
            // single kind. An empty array or an entity that can't be resolved gives template 0. If
            // no mission is found for the template, or there is no document, the class is null, no
            // case matches and only the log is skipped.
            long mission = missionEntityIDArray.Length > 0 ? MissionEntity.Resolve(missionEntityIDArray[0])?.Template ?? 0 : 0;
            switch (ZentorDocument.Instance?.SeasonMission.GetValueOrDefault(mission)?.MissionClass)
            {
                case Design.MissionClass.Daily:
                    QVAnalytics.LogResourceFlow(CurrencyCollect.Daily_Challenges, rcType: ResourceCollect.Daily_Challenges);
                    break;
                case Design.MissionClass.Weekly:
                    QVAnalytics.LogResourceFlow(CurrencyCollect.Weekly_Challenges, rcType: ResourceCollect.Weekly_Challenges);
                    break;
                case Design.MissionClass.Season:
                    QVAnalytics.LogResourceFlow(CurrencyCollect.Season_Challenges, rcType: ResourceCollect.Season_Challenges);
                    break;
            }
        }

        return ack;
    }
}
