using Zentor.Game.Platform;
using Zentor.Networking;

namespace Zentor.Game.Client;

// Activities, banners, adverts and promotions.
public sealed partial class ZClient
{
    public Task<NetOpenActivitiesAck> OpenActivities() =>
        TryAndCache(ActivitiesCache, () => Lobby.OpenActivities(new NetOpenActivities(GetHeader())), false);

    public Task<NetOpenADsAck> OpenADs() => TryAndCache(PostersCache, () => Lobby.OpenADs(new NetOpenADs(GetHeader())), false);

    /// <summary>Claims the reward for a watched advert.</summary>
    public Task<NetGetAD_RewardAck> GetAD_Reward(EADRewardType _ADRewardType) => Trade(
        () => Lobby.GetAD_Reward(new NetGetAD_Reward(GetHeader(), _ADRewardType)),
        QVAnalytics.CurrencyCollectSourceType.Watch_AD, rcType: QVAnalytics.ResourceCollectSourceType.Watch_AD);

    /// <summary>The answer always holds how often the player has used each promotion.</summary>
    public Task<NetOpenPromotionAck> GetOpenPromotion(long accID, int[] queryTypes, bool myCount)
    {
        Log($"GetOpenPromotion, account ID: {accID}, type: {string.Join(", ", queryTypes)}, myCount: {myCount}");
        return Try(() => Lobby.GetOpenPromotion(new NetOpenPromotion(GetHeader(), accID, queryTypes, true)));
    }
}
