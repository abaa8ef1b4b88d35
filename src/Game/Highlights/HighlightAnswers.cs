using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Highlights;

/// <summary>
/// Server answers that several badges need. Each is requested once, and again only after <see cref="CacheExecute{T}.SetDirty"/>. There is a
/// new object for each login.
/// </summary>
public sealed class HighlightAnswers
{
    private int _shopsRenewedAt; // the frame

    public static HighlightAnswers Current { get; set; } = new();

    public CacheExecute<List<ZUtility.ZHighlightMailData>?> Mails { get; } = Quiet(ZUtility.GetHighlightMailData);

    public CacheExecute<List<ZUtility.ZDispatchMissionState>?> Dispatch { get; } = Quiet(ZUtility.GetDispatchMissionState);

    public CacheExecute<List<ZUtility.ZSeasonMissionInfo>?> SeasonMissions { get; } = Quiet(ZUtility.GetSeasonMissionInfo);

    public CacheExecute<List<ZUtility.ZHighlightPassReward>> PassRewards { get; } = Quiet(ZUtility.GetHighlightPassReward);

    /// <summary>State of the stages that are stories without a flight.</summary>
    public CacheExecute<IReadOnlyList<StageStatus>> Stories { get; } =
        Quiet(() => ZUtility.UpdateStageStatus([], (int)Design.StageSubType.Story));

    /// <summary>Open draws, with how often the player has used each.</summary>
    public CacheExecute<ID2ID[]> Draws { get; } = Quiet(GetDraws);

    /// <summary>Has the shops requested again, once for all badges that want it in the same frame.</summary>
    public void RenewShops()
    {
        if (_shopsRenewedAt != Engine.Time.Frame)
            ZClient.Instance!.SetCacheDirty(ZClient.AllShopsCache);
        _shopsRenewedAt = Engine.Time.Frame;
    }

    private static CacheExecute<T> Quiet<T>(Func<Task<T>> ask) => new(() => ZClient.Quietly(ask));

    private static async Task<ID2ID[]> GetDraws()
    {
        NetGetShopsAck shops = await ZClient.Instance!.GetAllShops(false);
        if (!shops.Succeed())
            throw new NoAnswerException(nameof(NetGetShopsAck)); // the marks stay as they are
        long[] draws = [.. (shops.Shops ?? []).Select(shop => ZentorDocument.Instance!.ShopSetting.GetValueOrDefault(shop.id)?.PageType)
            .Where(page => page?.CatCase == Design.PageType.CatOneofCase.Gacha).Select(page => page!.Gacha)];
        if (draws.Length == 0)
            return [];
        NetGachaInfoAck ack = await ZClient.Instance.GachaInfo(draws, true);
        return ack.Succeed() ? ack.Gacha2EntityList ?? [] : throw new NoAnswerException(nameof(NetGachaInfoAck));
    }
}
