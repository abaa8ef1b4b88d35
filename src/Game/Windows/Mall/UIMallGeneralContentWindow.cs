/*
 * Sells the goods of one of three fixed shops, chosen by currency, on a top and a bottom shelf.
 * Assign writes the texts, waits for promotions and shop data, and then lets FillShelves create
 * the items. _shopSettingID, _wanted and _needed have to be set before that, because
 * UpdateShopData, IsWanted and TellEnough read them. Later updates change the existing _sData,
 * which the items were given, and send an event instead of building the shelves again.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The shop for one currency. It opens wherever the player has too little of that.</summary>
public sealed class UIMallGeneralContentWindow : UIGenericWindow
{
    public enum CurrencyType
    {
        Stone,
        Coin,
        Ticket,
    }

    public enum OpenReason
    {
        Normal,
        CurrencyNotEnough,
    }

    /// <summary>
    /// The first three offers go on the top shelf and the rest on the bottom one.
    /// </summary>
    private const int RowLength = 3;
    private const long StoneShop = 37000000, CoinShop = 37000001, TicketShop = 37000002;
    private const int
        JustLooking = ZDefine.LOCALIZATION_MALL_GENERAL_CONTENT_MSG_NORMAL,
        ShortOfCoins = ZDefine.LOCALIZATION_MALL_GENERAL_CONTENT_MSG_COIN_NOT_ENOUGH,
        ShortOfStones = ZDefine.LOCALIZATION_MALL_GENERAL_CONTENT_MSG_STONE_NOT_ENOUGH,
        ShortOfSlips = ZDefine.LOCALIZATION_MALL_GENERAL_CONTENT_MSG_TICKET_NOT_ENOUGH,
        EnoughNow = 800800015;

    [FromTemplate] private readonly UIText _textTitle = null!;
    [FromTemplate] private readonly UIText _textDesc = null!;
    [FromTemplate] private readonly UIImage _imageIcon = null!;
    [FromTemplate] private readonly UIMallSixGridSubItem _uiSixGridSubItemRes = null!;
    [FromTemplate] private readonly SceneObject _goItemRootTop = null!;
    [FromTemplate] private readonly SceneObject _goItemRootBottom = null!;

    private readonly List<UIMallSixGridSubItem> _subItemList = [];
    /// <summary>
    /// With _needed at 0, TellEnough does nothing, so the first message stays.
    /// </summary>
    private long _shopSettingID, _wanted, _needed;
    private UIMallWindow.ShopData? _sData;

    /// <summary>Completed when the lists are filled.</summary>
    /// <param name="wanted">Number of the missing item, whose offers come first; 0 for none.</param>
    /// <param name="needed">Number of them that the player needs; 0 when it isn't known.</param>
    public async Task Assign(CurrencyType cType, OpenReason oReason, long wanted = 0, long needed = 0)
    {
        // Only the ticket shop lets the caller's item into the message, with the gold ticket as a
        // fallback for 0; the stone and coin shops name their own currency whatever is wanted.
        _wanted = wanted;
        _needed = needed;
        (_shopSettingID, long missing, int need) = cType switch
        {
            CurrencyType.Stone => (StoneShop, ZDefine.ITEM_STONE, ShortOfStones),
            CurrencyType.Coin => (CoinShop, ZDefine.ITEM_COIN, ShortOfCoins),
            _ => (TicketShop, wanted > 0 ? wanted : ZDefine.ITEM_GOLD_GACHA_TICKET, ShortOfSlips),
        };
        // Makes UpdateShopData create new data; otherwise it would write this shop's answer into
        // the data of the shop shown before.
        _sData = null;
        ZShopSettingContent shop = ZContentManager.Assets.GetShopSetting(_shopSettingID);
        _textTitle.Text = shop.Name;
        _textDesc.Text = LocalizationManager.Format(oReason == OpenReason.Normal ? JustLooking : need, ShopGoods.NameOf(missing));
        ZUtility.SetImageAsync(_imageIcon, shop.GeneralImageAddr).Forget();
        // Done before the waiting starts, so that the last shop's goods don't stand under the new
        // title meanwhile.
        ClearShelves();
        await ZUtility.UpdatePromotion();
        await UpdateShopData();
        Destroyed.ThrowIfCancellationRequested(); // the game has restarted
        FillShelves();
    }

    /// <summary>
    /// Buy receives UpdateShopData as a callback, so the stock shown here can follow the purchase.
    /// </summary>
    public Task PurchaseShopItem(UIMallWindow.ShopData sData, long shopItemDesignID) =>
        MallCounter.Serve(() => MallCounter.Buy(sData, shopItemDesignID, UpdateShopData),
            rewards => MallCounter.ShowGainedItems(rewards, sData.DesignID));

    protected override void OnWindowAwake()
    {
        this.Listen(EGameEvent.RESOURCE_CHANGED, TellEnough);
        this.Listen(EGameEvent.DAY_CHANGED, () =>
        {
            // Renews only the data; the items stay and are told by the event that UpdateShopData
            // sends.
            if (IsRunning)
                UpdateShopData().Forget();
        });
    }

    protected override void OnClosed() => ClearShelves();

    /// <summary>
    /// Replaces the opening message once the player can pay for the needed number. It runs after
    /// changes of resources and after updates of the shop; only another Assign brings the earlier
    /// message back.
    /// </summary>
    private void TellEnough()
    {
        if (_needed > 0 && ShopGoods.CanPay(_wanted, _needed))
            _textDesc.TextID = EnoughNow;
    }

    private async Task UpdateShopData()
    {
        NetGetShopsAck ack = await ZClient.Instance!.GetAllShops(false);
        // An answer without shops counts as an empty list, and then _sData stays as it was.
        foreach (SShop shop in (ack.Shops ?? []).Where(shop => shop.id == _shopSettingID))
        {
            if (_sData is null)
                _sData = UIMallWindow.ShopData.Of(shop);
            else
                _sData.Update(shop);
        }

        TellEnough();
        new ZentorEventShopUpdatedArgs().SendEvent();
    }

    private void FillShelves()
    {
        ClearShelves();
        // Still null when the answer didn't contain this shop; the shelves then remain empty.
        if (_sData?.Shelf is not { } shelf)
            return;
        if (shelf.ShopFormType?.CatCase != ShopFormType.CatOneofCase.SixGrid)
        {
            Log.Error($"Unexpected shop form type {shelf.ShopFormType?.CatCase} ... abort");
            return;
        }

        // Sorting happens within each group of three, so a wanted offer moves to the front of its
        // group but never to the other shelf. With offers 1 to 6 and 5 wanted, the order is 1, 2,
        // 3, 5, 4, 6; the sort is stable, so the others keep their order.
        foreach ((int i, long id) in shelf.ShopItemID.Chunk(RowLength).SelectMany(board => board.OrderByDescending(IsWanted)).Index())
        {
            UIMallSixGridSubItem item = _uiSixGridSubItemRes.Copy(i < RowLength ? _goItemRootTop : _goItemRootBottom);
            item.Object.SetActive(true);
            item.SetOnClickAction((shop, wanted) => PurchaseShopItem(shop, wanted).Forget());
            item.Assign(_sData, id);
            _subItemList.Add(item);
        }
    }

    /// <summary>
    /// A package counts as wanted if any of its contents is the wanted item; an offer without a row
    /// in the table doesn't.
    /// </summary>
    private bool IsWanted(long shopItem) =>
        ZentorDocument.Instance!.ShopItem.GetValueOrDefault(shopItem) is { } offer
        && ZUtility.GetGiveReceivableItemList(offer.GiveID).Any(thing => thing.DesignID == _wanted);

    private void ClearShelves()
    {
        foreach (UIMallSixGridSubItem item in _subItemList)
            item.Object.Destroy();
        _subItemList.Clear();
    }
}
