/*
 * Carries the exchanges for shops and gacha draws. NetGetShopsAck lists the shops with their
 * items, whose ids NetBuyShopItem sends back with a count. NetGachaInfo asks about draws by design
 * id and gets the object number for each, and NetGachapon performs a draw. Every answer has a
 * CoSync for changed objects.
 */
namespace Zentor.Networking;

[EventIdentifier(NetEventID.EVTID_GET_SHOPS)]
public readonly record struct NetGetShops(NetHeader header, bool bIsGetAll, long ShopID);

[EventIdentifier(NetEventID.EVTID_GET_SHOPS_ACK)]
public readonly record struct NetGetShopsAck(
    NetResult responseResult,
    SShop[] Shops,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_BUY_SHOP_ITEM)]
public readonly record struct NetBuyShopItem(NetHeader header, long ShopID, long itemID, int num);

[EventIdentifier(NetEventID.EVTID_BUY_SHOP_ITEM_ACK)]
public readonly record struct NetBuyShopItemAck(
    NetResult responseResult,
    RewardItem[] Rewards,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_GACHA_PON)]
public readonly record struct NetGachapon(NetHeader header, long GachaID, EGachaType GachaType);

[EventIdentifier(NetEventID.EVTID_GACHA_PON_ACK)]
public readonly record struct NetGachaponAck(
    NetResult responseResult,
    long GachaEntityID,
    RewardItem[] Rewards,
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

[EventIdentifier(NetEventID.EVTID_GACHA_INFO)]
public readonly record struct NetGachaInfo(NetHeader header, long[] GachaIDList);

/// <summary>
/// Look a draw up by ID1, its design id, and use ID2 to find its object; swapping them compiles, as
/// both are long.
/// </summary>
[EventIdentifier(NetEventID.EVTID_GACHA_INFO_ACK)]
public readonly record struct NetGachaInfoAck(
    NetResult responseResult,
    long remainingSec2Refresh, // seconds until the draws change
    ID2ID[] Gacha2EntityList, // design id to object number
    MultiCoreObjectSync CoSync) : IZentorNetworkResult
{
    public NetResult Result => responseResult;
}

/// <summary>
/// The closing time follows from the answer's clock: a ServerTS of 1000 and a duration_CD of 600
/// give 1600.
/// </summary>
public readonly record struct SShop(
    long id,
    SShopItem[] items,
    long refresh,
    long duration_CD); // seconds that the shop stays open

/// <summary>
/// Test total for -1 before calculating with it. A total of 5 with num at 2 means 3 are bought, but
/// the same subtraction without a limit gives -3.
/// </summary>
public readonly record struct SShopItem(
    long id,
    int num, // left to buy
    int total); // -1: no limit

public readonly record struct ID2ID(long ID1, long ID2);

/// <summary>
/// EGachaTypeMax is a bound, not a kind to send; it has to stay one above the last kind.
/// </summary>
public enum EGachaType
{
    EGachaType_Free = 0,
    EGachaType_General = 1,
    EGachaType_NFree = 2,
    EGachaType_NGeneral = 3,
    EGachaType_AD = 4,
    EGachaTypeMax = 5,
}
