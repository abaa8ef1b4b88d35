/*
 * Lists the skins of the aircraft selected in the hangar, previews the chosen one on the model,
 * and lets the player buy it or put it on. Loading builds a grid item for each known skin ID,
 * marks which skins are owned and worn, and then chooses the first item. A click, an arrow and
 * loading all choose through the same method, which sets the shared selection, redraws prices and
 * buttons and asks the hangar for the model. Buying and painting wait for the server to succeed
 * before the ownership flags are rebuilt and the page is redrawn.
 */
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The page of skins. The selected aircraft shows a skin before it is bought.</summary>
public sealed class UIHangarMainMenuSkinPage : IUIHangarPageBase
{
    private const float ScrollSeconds = 0.3f;

    [FromTemplate] private readonly UIAircraftSkinTesselGridAdapter _adapter = null!;
    [FromTemplate] private readonly UIButton _previous = null!;
    [FromTemplate] private readonly UIButton _next = null!;
    [FromTemplate] private readonly UIButton _btnPurchaseStone = null!;
    [FromTemplate] private readonly UIText _textRequiredStone = null!;
    [FromTemplate] private readonly UIButton _btnPurchaseCoin = null!;
    [FromTemplate] private readonly UIText _textRequiredCoin = null!;
    [FromTemplate] private readonly UIButton _btnConfirm = null!;

    /// <summary>Hint how to get a skin that isn't sold.</summary>
    [FromTemplate] private readonly SceneObject _goUnlockHintRoot = null!;

    [FromTemplate] private readonly UIText _textUnlockHintRoot = null!;
    [FromTemplate] private readonly UIText _textOwnedPrestige = null!;
    [FromTemplate] private readonly UIText _textReceivablePrestige = null!;

    /// <summary>
    /// Skin IDs from the account's backpack. The flags of the items are derived from it in
    /// UpdateSkinData, so a change to the account shows only after that method has run.
    /// </summary>
    private readonly HashSet<long> _ownedSkin = [];
    private ZAircraftSkinGridItemData? _selected;

    private ZAircraftData? Aircraft => Hangar.SelectedAircraft;

    protected override void OnCreated()
    {
        _btnPurchaseStone.Click.Add(() => Purchase(ZDefine.ITEM_STONE));
        _btnPurchaseCoin.Click.Add(() => Purchase(ZDefine.ITEM_COIN));
        _btnConfirm.Click.Add(ServerAirplaneSkinPaint);
        this.Listen(EGameEvent.RESOURCE_CHANGED, RefreshPrices);
    }

    protected override void OnDisabled() => Viewed(false);

    protected override async Task OnLoad()
    {
        // Cleared before the waits, so that the arrows, a purchase or a price event find no
        // selection left from the previous aircraft and do nothing.
        _selected = null;
        await Wait.Until(() => _adapter.IsInitialized, Disabled);
        await Wait.NextFrame(Disabled);
        await WaitForStage();
        if (Aircraft is not { } aircraft)
            return;
        List<ZAircraftSkinGridItemData> items = [];
        foreach (long skin in aircraft.Design.SkinID)
        {
            // An unknown ID is logged and left out, so one bad entry doesn't stop the rest of the
            // page from loading.
            if (!ZentorDocument.Instance!.AirplaneSkins.TryGetValue(skin, out AirplaneSkin? design))
            {
                Log.Error($"Invalid skin ID {skin}");
                continue;
            }

            items.Add(new ZAircraftSkinGridItemData
            {
                Index = items.Count,
                SkinID = skin,
                Data = aircraft,
                SkinDesign = design,
                OnClick = item => AircraftSkinItemOnClick(item).Forget(),
                HighlightNodeName = ZHighlight.Key(ZHighlight_Hangar_Customize_New.NODE_KEY_HANGAR_CUSTOMIZE_SKIN_NEW, skin),
            });
        }

        // The data has to be set first because UpdateSkinData writes its flags into _adapter.Data.
        // The items are reset after that, when the flags are ready.
        _adapter.SetNewData(items);
        UpdateSkinData();
        _adapter.ResetItems();
        _adapter.Offset = 0; // another aircraft's may have been scrolled
        if (items.Count > 0)
            await AircraftSkinItemOnClick(items[0]);
        Viewed(true);
    }

    protected override void OnEntered() => ZLobbyModule.Instance?.SetMoveToPageForcibly(this, true);

    protected override void OnLeft() => ZLobbyModule.Instance?.SetMoveToPageForcibly(this, false);

    [BoundInTemplate]
    public void ButtonCloseOnClick() => Hangar.MoveToPage(UIHangarMainMenuWindow.UIPageType.Home, false);

    /// <param name="step">1 for the next skin, -1 for the previous one.</param>
    [BoundInTemplate]
    public Task ButtonArrowOnClick(int step) =>
        _selected != null && _selected.Index + step is >= 0 and var index && index < _adapter.Data.Count
            ? AircraftSkinItemOnClick(_adapter.Data[index])
            : Task.CompletedTask;

    /// <summary>Removes the badges of the skins that the player has seen.</summary>
    private void Viewed(bool isTitle)
    {
        if (Aircraft is { } aircraft && GameEventManager.HasInstance()) // the manager may be gone when the program ends
            new ZentorEventHangarSkinViewedArgs(aircraft.DesignID, isTitle).SendEvent();
    }

    private void UpdateSkinData()
    {
        _ownedSkin.Clear();
        _ownedSkin.UnionWith((ZClient.Account?.SkinBackpack ?? []).Select(skin => skin.ID));
        // A stored skin of 0 counts as none, so the first skin of the design is taken as worn.
        // With Skin 0 and a first skin of 501 the result is 501; with no aircraft it is 0.
        long worn = Aircraft?.Entity is { Skin: not 0 } entity ? entity.Skin : Aircraft?.GetSkinDesignID(0) ?? 0;
        foreach (ZAircraftSkinGridItemData item in _adapter.Data)
        {
            item.IsUsing = item.SkinID == worn;
            item.IsNotDefaultSkin = item.Index != 0;
            item.IsNotOwned = item.ShowLock = item.ShowNotOwned = !_ownedSkin.Contains(item.SkinID);
        }
    }

    private async Task AircraftSkinItemOnClick(ZAircraftSkinGridItemData data)
    {
        // When the choice is refused, nothing is redrawn and no model is requested.
        if (!TryChoose(ref _selected, data))
            return;
        RefreshUI();
        Arrows.Show(_previous, _next, data.Index, _adapter.Data.Count);
        _adapter.SmoothScroll(data.Index, ScrollSeconds);
        // An index of 0 or more makes the hangar show this skin under its own name, even if the
        // aircraft wears another one.
        await Hangar.SetPerformingAircraft(data.Data, data.Index);
    }

    private void RefreshUI()
    {
        if (_selected is not { SkinDesign: { } design } item)
            return;
        RefreshPrices();
        // The hint is only for a skin that is neither owned nor for sale. A coin price of 300 with
        // a stone price of 0 keeps it hidden, because one price is enough to buy.
        _goUnlockHintRoot.SetActive(item.IsNotOwned && design is { Stone: < 1, Coin: < 1 });
        _textUnlockHintRoot.Text = design.NotSoldStringID == 0 ? "" : LocalizationManager.Get(design.NotSoldStringID);
        // Sums the bonuses of this aircraft's owned skins: owned bonuses of 5 and 10 beside an
        // unowned 20 give 15. SkinDesign can't be null here, since OnLoad adds only items whose
        // design was found.
        double owned = _adapter.Data.Where(skin => !skin.IsNotOwned).Sum(skin => skin.SkinDesign!.ReputationBonus);
        _textOwnedPrestige.Text = UIAircraftSkinTesselItem.Bonus(owned);
        _textOwnedPrestige.Object.SetActive(owned > 0 || !item.IsNotOwned); // a zero beside a gain would only confuse
        _textReceivablePrestige.Object.SetActive(item.IsNotOwned);
        _textReceivablePrestige.Text = UIAircraftSkinTesselItem.Bonus(design.ReputationBonus);
        _btnConfirm.Object.SetActive(!item.IsNotOwned);
        // The button is visible for an owned skin, but can't be pressed while that skin is already
        // worn.
        _btnConfirm.Interactable = !item.IsUsing;
        _adapter.RefreshItems();
    }

    private void RefreshPrices()
    {
        if (_selected is not { SkinDesign: { } design } item || ZClient.Account is not { } account)
            return;
        // Runs for a new selection and for each change of resources. An owned skin passes a price
        // of 0 for both currencies, whatever its design says.
        ShowPrice(_btnPurchaseStone, _textRequiredStone, item.IsNotOwned ? design.Stone : 0, account.Stone);
        ShowPrice(_btnPurchaseCoin, _textRequiredCoin, item.IsNotOwned ? design.Coin : 0, account.Coin);
    }

    private void Purchase(long currency)
    {
        if (_selected is not { SkinDesign: { } design } item || ZClient.Account is not { } account)
            return;
        bool isCoin = currency == ZDefine.ITEM_COIN;
        (long price, long owned) = isCoin ? (design.Coin, account.Coin) : (design.Stone, account.Stone);
        // An exact balance is enough: 300 owned for a price of 300 goes on to the confirmation,
        // while 299 opens the mall window instead.
        if (owned < price)
        {
            ZUtility.ShowMallGeneralContentWindow(currency, isRequiredItemEnough: false, needed: price);
            return;
        }

        ZUtility.Open<UIHangarSkinPurchaseConfirmWindow>(window =>
        {
            window.Assign(currency, price, owned, item);
            // The cost type is 1 for coins and 2 for stones. The item is captured here, so the
            // confirmation buys this skin even if the selection changes meanwhile.
            window.SetConfirmAction(() => ServerAirplaneSkinBuy(item.SkinID, isCoin ? 1 : 2).Forget());
        });
    }

    /// <summary>
    /// The lock is held until the method ends, which includes the wait for the window that shows
    /// the new skin. A failed purchase returns early and releases it.
    /// </summary>
    private async Task ServerAirplaneSkinBuy(long skin, int costItemType)
    {
        using ZMonitor.Lockable turn = await ZMonitor.WaitEnter(ZDefine.LOCKER_KEY_FULL_SCREEN_EFFECT);
        if (!(await ZClient.Instance!.AirplaneSkinBuy(skin, costItemType)).Succeed())
            return;
        // The flags must be rebuilt before RefreshUI, which reads them to swap the prices for the
        // confirm button.
        UpdateSkinData();
        RefreshUI();
        await UIAircraftAcquiredWindow.Show(window => window.AssignSkin(skin));
    }

    private async Task ServerAirplaneSkinPaint()
    {
        // The conditions run from left to right, so the request is sent only for an owned skin on
        // an aircraft with an entity, whose serial number it needs.
        if (_selected is not { IsNotOwned: false } item || Aircraft?.Entity is not { } entity
            || !(await ZClient.Instance!.AirplaneSkinPaint(entity.SerialNumber, item.SkinID)).Succeed())
        {
            return;
        }

        UpdateSkinData();
        RefreshUI();
    }
}
