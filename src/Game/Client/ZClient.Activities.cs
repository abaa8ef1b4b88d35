using Zentor.Game.Platform;
using Zentor.Networking;

namespace Zentor.Game.Client;

// Activities, banners, adverts and promotions.
public sealed partial class ZClient
{
    public Task<NetOpenActivitiesAck> OpenActivities() =>
        TryAndCache("OpenActivities", () => Lobby.OpenActivities(new NetOpenActivities(GetHeader())), false);

    public Task<NetOpenADsAck> OpenADs() => TryAndCache("OpenADs", () => Lobby.OpenADs(new NetOpenADs(GetHeader())), false);

    /// <summary>What a watched advert earns.</summary>
    public Task<NetGetAD_RewardAck> GetAD_Reward(EADRewardType _ADRewardType) => Trade(
        () => Lobby.GetAD_Reward(new NetGetAD_Reward(GetHeader(), _ADRewardType)),
        QVAnalytics.CurrencyCollectSourceType.Watch_AD, rcType: QVAnalytics.ResourceCollectSourceType.Watch_AD);

    /// <summary>The player's own use of each promotion comes along, whatever is said about it.</summary>
    public Task<NetOpenPromotionAck> GetOpenPromotion(long accID, int[] queryTypes, bool myCount)
    {
        Log($"GetOpenPromotion, account ID: {accID}, type: {string.Join(", ", queryTypes)}, myCount: {myCount}");
        return Try(() => Lobby.GetOpenPromotion(new NetOpenPromotion(GetHeader(), accID, queryTypes, true)));
    }
}
