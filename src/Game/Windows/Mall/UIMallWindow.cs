using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The shop. It loads the servers' data when it opens, and its pages show it.</summary>
public sealed partial class UIMallWindow : UIGenericWindow
{
    /// <summary>Index of a page in the template.</summary>
    public enum UISubPageType
    {
        Gacha = 0,
        Activity = 1,
        General = 2,
    }

    [FromTemplate] private readonly UISubPageType _initPage = UISubPageType.Gacha;
    [FromTemplate] private readonly IUIMallPageBase[] _pages = null!;

    /// <summary>Hidden when the shop is a page of the lobby, because there is nothing to go back to.</summary>
    [FromTemplate] private readonly SceneObject _btnClose = null!;

    /// <summary>Shown when there are no shops, or no answer.</summary>
    [FromTemplate] private readonly SceneObject _goNothing = null!;

    private readonly Dictionary<long, GachaData> _gachaTable = [];
    private PageTurns _turns = null!;

    /// <summary>The shops in the order in which they are shown.</summary>
    public IReadOnlyList<ShopData> ShopSettingList { get; private set; } = [];

    public IReadOnlyDictionary<long, GachaData> GachaTable => _gachaTable;

    /// <summary>Completed when the shops are loaded, also after a failure. Pages wait for it.</summary>
    public Task Loading { get; private set; } = Task.CompletedTask;

    /// <summary>True when the shop is a page of the lobby. The opener sets it.</summary>
    public bool IsOwnPage
    {
        get;
        set => _btnClose.SetActive(!(field = value));
    }

    /// <summary>True once the player is on the way to another page of the lobby, over which no offer may open any more.</summary>
    public bool IsLeft { get; private set; }

    public override bool IsPage => true;

    public override Task<bool> MayLeave()
    {
        IsLeft = true;
        return base.MayLeave();
    }

    public override Task GoBack()
    {
        if (!IsOwnPage)
            return Close();
        ZLobbyModule.LeavePage();
        return Task.CompletedTask;
    }

    public Task PurchaseShopItem(ShopData sData, long shopItemDesignID) =>
        MallCounter.Serve(() => MallCounter.Buy(sData, shopItemDesignID, () => UpdateShopData(sData.DesignID)),
            rewards => ShowPurchase(rewards, sData.DesignID));

    /// <summary>Buys draws and shows how the parcels are opened: small items together, each aircraft by itself.</summary>
    public Task PurchaseGachaItem(long gachaDesignID, EGachaType egType) => MallCounter.Serve(
        async () =>
        {
            Log.Info($"ServerGachapon, gachaDesignID = {gachaDesignID}, egType = {egType}");
            NetGachaponAck ack = await ZClient.Instance!.Gachapon(gachaDesignID, egType);
            Log.Info($"PurchaseGachaItem{(ack.Succeed() ? "Success" : "Failure")}, gacha design ID = {gachaDesignID}");
            if (!ack.Succeed())
                return null;
            await UpdateGachas([gachaDesignID]);
            return ack.Rewards;
        },
        async rewards =>
        {
            RewardItem[] aircraft = [.. rewards.Where(IsAircraft)], others = [.. rewards.Where(reward => !IsAircraft(reward))];
            ParcelShow? stage = others.Length > 0 ? await UIUnpackingWindow.Show(gachaDesignID, ZUtility.LinesOf(others)) : null;
            if (aircraft.Length > 0)
                stage = await ShowAircraft(gachaDesignID, aircraft, stage);
            await ParcelShow.GiveWay(stage, ZDefine.WINDOW_MALL_REWARD, async () =>
            {
                await MallCounter.ShowGainedItems(others);
                return true;
            });
            new ZentorEventUIGachaRewardConfirmedArgs().SendEvent();
            await CheckAndOpenAppStoreWindow(rewards);
        });

    /// <summary>Loads the remaining stock of one shop.</summary>
    public async Task UpdateShopData(long shopSettingDesignID)
    {
        if (ShopSettingList.FirstOrDefault(shop => shop.DesignID == shopSettingDesignID) is not { } known)
        {
            Log.Error($"Unexpected shop setting desing ID {shopSettingDesignID} to update");
            return;
        }

        known.Update(await ZClient.Instance!.GetShop(shopSettingDesignID, false));
        new ZentorEventShopUpdatedArgs().SendEvent();
    }

    protected override void OnWindowAwake()
    {
        _turns = new PageTurns(_pages);
        foreach (IUIMallPageBase page in _pages)
            page.SetOwner(this);
        this.Listen(EGameEvent.DAY_CHANGED, Reload); // stock and free draws are renewed
        this.Listen(EGameEvent.COMMISSION_CHANGED, Reload); // a new rank brings a bundle
        this.Listen<ZentorEventShopItemPurchasedArgs>(EGameEvent.SHOP_ITEM_PURCHASED, bought =>
        {
            // The purchase may belong to another shop's window over this one.
            if (ShopSettingList.Any(shop => shop.DesignID == bought.ShopSettingDesignID))
                UpdateShopData(bought.ShopSettingDesignID).Forget();
        });
    }

    protected override void OnWindowEnable()
    {
        IsLeft = false;
        _turns.Reset();
        int wanted = GameData.GetData(ZDefine.KEY_SHORTCUT_MALL_PAGE, -1);
        GameData.SetData(ZDefine.KEY_SHORTCUT_MALL_PAGE, -1);
        Loading = Load();
        _turns.MoveTo(wanted >= 0 && wanted < _pages.Length ? wanted : (int)_initPage).Forget();
    }

    protected override void OnOpened()
    {
        if (!IsOwnPage)
            ZLobbyModule.Instance?.SetMoveToPageForcibly(this, true); // lets the tab of the covered page lead back to it
    }

    protected override void OnClosed()
    {
        IsOwnPage = false;
        ZLobbyModule.Instance?.SetMoveToPageForcibly(this, false);
    }

    private static async Task ShowPurchase(RewardItem[] rewards, long shop)
    {
        RewardItem[] aircraft = [.. rewards.Where(IsAircraft)];
        for (int i = 0; i < aircraft.Length; i++)
            await ShowAircraft(aircraft[i..]);
        await MallCounter.ShowGainedItems(rewards.Where(reward => !IsAircraft(reward)), shop);
        await CheckAndOpenAppStoreWindow(rewards);
    }

    /// <summary>
    /// Plays the animation of each aircraft. The lobby's bars leave before it, and return behind the mask,
    /// so that they are there when the last window closes.
    /// </summary>
    private static async Task<ParcelShow?> ShowAircraft(long gacha, RewardItem[] aircraft, ParcelShow? stage)
    {
        ZLobbyModule lobby = ZLobbyModule.Instance!;
        lobby.UIZoomOut();
        try
        {
            await lobby.ActivateGachaMask(true, skipTween: false);
        }
        finally
        {
            if (lobby.Exists())
                lobby.UIZoomIn();
        }

        foreach ((int i, RewardItem one) in aircraft.Index())
        {
            if (i > 0)
                lobby.ActivateGachaMask(true, skipTween: true).Forget(); // until the next parcel is there, the shop would be seen
            stage = await ParcelShow.GiveWay(stage, nameof(UIModelGachapon),
                () => lobby.OutOfTheLight(UIModelGachapon.Show(gacha, one.cid.ID), nameof(UIModelGachapon)));
            stage = await ParcelShow.GiveWay(stage, nameof(UIAircraftAcquiredWindow), async () =>
            {
                await ShowAircraft(aircraft[i..]);
                return (ParcelShow?)null;
            });
        }

        return stage;
    }

    /// <summary>Shows the first of these aircraft.</summary>
    private static async Task ShowAircraft(RewardItem[] left)
    {
        long id = left[0].cid.ID;
        if (ZentorDocument.Instance!.Airplanes.GetValueOrDefault(id) is { } row)
            await UIAircraftAcquiredWindow.Show(window =>
                window.Assign(id, row.Star, UIAircraftAcquiredWindow.IsNew(id, left.Count(other => other.cid.ID == id))));
        else
            Log.Error($"Invalid aircraft design ID {id}");
    }

    private static Task CheckAndOpenAppStoreWindow(RewardItem[] rewards) =>
        UIAppStoreConfirmWindow.OfferAfter(rewards.Where(IsAircraft).Select(reward => reward.cid.ID));

    private static bool IsAircraft(RewardItem reward) => reward.cid.Category == ZDefine.CORE_OBJECT_CATEGORY_AIRPLANE;

    private async Task Reload()
    {
        if (!Object.ActiveInHierarchy || _turns.Index < 0)
            return;
        Loading = Load();
        await Wait.While(() => _turns.IsChanging, Disabled); // a page that is coming in may show yesterday's stock
        await _turns.MoveTo(_turns.Index, again: true);
    }

    private async Task Load()
    {
        try
        {
            await Wait.NextFrame(Destroyed); // waits, because waking the window has already taken most of a frame
            await ZUtility.UpdatePromotion();
            ShopData[] shops = [.. (await ShopData.AskAll() ?? []).OrderBy(shop => shop.Design.Order)];
            ShopSettingList = shops;
            if (shops.Select(shop => shop.Gacha).Where(gacha => gacha != 0).ToArray() is { Length: > 0 } gachas)
                await UpdateGachas(gachas);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error(error, "The store's stock");
        }

        if (!IsDestroyed)
            _goNothing.SetActive(ShopSettingList.Count == 0);
    }

    private async Task UpdateGachas(long[] ids)
    {
        NetGachaInfoAck ack = await ZClient.Instance!.GachaInfo(ids, true);
        if (!ack.Succeed())
            return;
        foreach (ID2ID pair in ack.Gacha2EntityList)
            if (ZentorDocument.Instance!.Gacha.GetValueOrDefault(pair.ID1) is { } row)
                _gachaTable[pair.ID1] = new GachaData(pair.ID1, row, GachaEntity.Resolve(pair.ID2));
    }
}
