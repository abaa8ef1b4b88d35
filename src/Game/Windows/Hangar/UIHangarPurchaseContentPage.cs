/*
 * Shows the aircraft of the series in Hangar.FilterSeries as a grid and keeps one of them
 * selected. OnLoad clears the selection, rebuilds the grid in ReloadAircraftEntity and chooses the
 * first item. Clicks and arrows also go through AircraftItemOnClick, which fills in the details
 * and calls RefreshPrices. That method runs again on resource events, and it stores the blueprint
 * ID and amounts that the synthesis button hands to its confirm window. The design IDs in the grid
 * are collected on loading and reported as viewed after the load and when the page is disabled.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The store's page for one series: aircraft for coins, for stones, or built from blueprints.</summary>
public sealed partial class UIHangarPurchaseContentPage : IUIHangarPageBase
{
    private const float ScrollSeconds = 0.3f;
    private const long InParcels = 810210008, InParcelsAndFrom = 810210034;

    [FromTemplate] private readonly UIAircraftTesselGridAdapter _aircraftAdapter = null!;
    [FromTemplate] private readonly UIText _title = null!;
    [FromTemplate] private readonly UIText _name = null!;
    [FromTemplate] private readonly UIText _role = null!;
    [FromTemplate] private readonly UIText _series = null!;
    [FromTemplate] private readonly UIRarity _rarity = null!;
    [FromTemplate] private readonly UIButton _previous = null!;
    [FromTemplate] private readonly UIButton _next = null!;
    [FromTemplate] private readonly UIButton _btnPurchaseStone = null!;
    [FromTemplate] private readonly UIText _textRequiredStone = null!;
    [FromTemplate] private readonly UIButton _btnPurchaseCoin = null!;
    [FromTemplate] private readonly UIText _textRequiredCoin = null!;
    [FromTemplate] private readonly UIButton _btnSynthesis = null!;

    /// <summary>Explains the blueprints while the player has too few.</summary>
    [FromTemplate] private readonly TooltipShower _blueprints = null!;

    [FromTemplate] private readonly UIText _textOwnedDesignCount = null!;
    [FromTemplate] private readonly UIImage _imageOwnedDesign = null!;

    /// <summary>Says where the blueprints of an aircraft come from that can only be built.</summary>
    [FromTemplate] private readonly UIText _textOnlyBuilt = null!;

    /// <summary>
    /// Design IDs of the grid's current content, replaced on each reload; Viewed sends a copy.
    /// </summary>
    private readonly List<long> _viewedAircraftDesignIDList = [];
    /// <summary>
    /// Null from the start of a load until an item is chosen, and it stays null for an empty
    /// series. Purchases, arrows and the info button then do nothing.
    /// </summary>
    private ZAircraftGridItemData? _selected;
    /// <summary>
    /// Written by RefreshPrices for the selected aircraft and read when the synthesis button is
    /// clicked, so every change of the selection has to be followed by a refresh.
    /// </summary>
    private long _bluePrintDesignID, _requiredBluePrintAmount, _ownedBluePrintAmount;

    private ZAircraftData? Aircraft => _selected?.Data;

    protected override void OnCreated()
    {
        _btnPurchaseStone.Click.Add(() => Purchase(ZDefine.ITEM_STONE));
        _btnPurchaseCoin.Click.Add(() => Purchase(ZDefine.ITEM_COIN));
        _btnSynthesis.Click.Add(ButtonSynthesisOnClick);
        // Both events can change what the player can afford, so the prices are calculated again
        // for the same selection.
        this.Listen(EGameEvent.RESOURCE_CHANGED, RefreshPrices);
        this.Listen(EGameEvent.PLAYERINFO_RECEIVE_MAIL_DESIGN_DIAGRAM, RefreshPrices);
    }

    protected override void OnDisabled() => Viewed("", false);

    protected override async Task OnLoad()
    {
        // Cleared before the first wait, so that a price event or an arrow click during the reload
        // doesn't work with an item of the old grid.
        _selected = null;
        // Not awaited, so a slow answer doesn't hold up the page; the prices are refreshed once it
        // arrives.
        AskForFirstWins().Forget();
        await ReloadAircraftEntity();
        Viewed(Hangar.FilterSeries,
            Hangar.SeriesAircraftTable.TryGetValue(Hangar.FilterSeries, out UIHangarMainMenuWindow.CategoryData? category)
            && category.IsTier);
    }

    protected override void OnEntered()
    {
        new ZentorEventUIHangarPurchaseContentEnteredArgs().SendEvent();
        ZLobbyModule.Instance?.SetMoveToPageForcibly(this, true);
    }

    protected override void OnLeft()
    {
        new ZentorEventHangarPurchaseAircraftSelectedArgs(0).SendEvent();
        ZLobbyModule.Instance?.SetMoveToPageForcibly(this, false);
    }

    [BoundInTemplate]
    public void ButtonCloseOnClick() => Hangar.MoveToPage(UIHangarMainMenuWindow.UIPageType.PurchaseCategory, false);

    [BoundInTemplate]
    public void ButtonInfoOnClick() => ShowInfo(_selected);

    /// <param name="step">1 for the next aircraft, -1 for the previous one.</param>
    [BoundInTemplate]
    public Task ButtonArrowOnClick(int step) =>
        _selected != null && _selected.Index + step is >= 0 and var index && index < _aircraftAdapter.Data.Count
            ? AircraftItemOnClick(_aircraftAdapter.Data[index])
            : Task.CompletedTask;

    /// <summary>Some blueprints are the reward for a first win. Without an answer the hint doesn't mention them.</summary>
    private async Task AskForFirstWins()
    {
        try
        {
            await ZClient.Quietly(() => ZUtility.UpdateStageStatus(ZUtility.GetStagesWithBlueprint(), 0));
            if (IsRunning)
                RefreshPrices();
        }
        catch (NoAnswerException)
        {
        }
    }

    private static void ShowInfo(ZAircraftGridItemData? item)
    {
        // Serves the info button as well as a long press on any item, which needn't be the
        // selected one.
        if (item?.Data is { } aircraft)
            ZUtility.Open<UIHangarAircraftInfoWindow>(window => window.Assign(aircraft, 0));
    }

    /// <summary>Removes the badges of the aircraft that the player has seen.</summary>
    private void Viewed(string series, bool isTier)
    {
        if (GameEventManager.HasInstance()) // the manager may be gone when the program ends
            new ZentorEventPurchasbleAircraftViewedArgs([.. _viewedAircraftDesignIDList], series, isTier).SendEvent();
    }

    private async Task ReloadAircraftEntity()
    {
        // The adapter gets its data only after it is initialized, so these waits must stay ahead
        // of SetNewData.
        await Wait.Until(() => _aircraftAdapter.IsInitialized, Disabled);
        await Wait.NextFrame(Disabled);
        await WaitForStage();
        // An unknown series leaves this null, which gives an empty title, an empty grid and no
        // selection.
        Hangar.SeriesAircraftTable.TryGetValue(Hangar.FilterSeries, out UIHangarMainMenuWindow.CategoryData? category);
        _title.Text = category == null ? "" : LocalizationManager.Format(
            category.IsTier ? ZDefine.LOCALIZATION_PURCHASE_CATEGORY_TITLE_TIER : ZDefine.LOCALIZATION_PURCHASE_CATEGORY_TITLE_SERIES,
            ZUtility.GetSeriesTitle(Hangar.FilterSeries));
        // Index must equal the position in this list, because the arrows add their step to it and
        // the scrolling uses it as the target.
        List<ZAircraftGridItemData> items = [.. (category?.AircraftList ?? []).Select((aircraft, index) => new ZAircraftGridItemData
        {
            Index = index,
            Data = aircraft,
            OnClick = item => AircraftItemOnClick(item).Forget(),
            OnLongPress = ShowInfo,
            HighlightNodeName = ZHighlight.Key(ZHighlight_Hangar_Synthesis.NODE_KEY_HANGAR_SYNTHESIS_ID, aircraft.DesignID),
            HighlightNodeNameNew = ZHighlight.Key(ZHighlight_Hangar_Buy_New.NODE_KEY_HANGAR_BUY_ID_NEW, aircraft.DesignID),
        })];
        _viewedAircraftDesignIDList.Clear();
        _viewedAircraftDesignIDList.AddRange(items.Select(item => item.Data!.DesignID));
        // Counted before the adapter gets the items, so that they already carry their numbers when
        // first drawn.
        CountOwned(items);
        _aircraftAdapter.SetNewData(items);
        _aircraftAdapter.ResetItems();
        _aircraftAdapter.Offset = 0; // another series may have been scrolled
        if (items.Count > 0)
            await AircraftItemOnClick(items[0]);
    }

    private static void CountOwned(List<ZAircraftGridItemData> items)
    {
        // Owned designs 5, 5 and 7 give the counts 5: 2 and 7: 1. An item of design 9 isn't found,
        // gets 0 and hides its number.
        Dictionary<long, int> owned = ZUtility.GetOwnedAircraft().CountBy(aircraft => aircraft.DesignID).ToDictionary();
        foreach (ZAircraftGridItemData item in items)
        {
            item.OwnedCount = owned.GetValueOrDefault(item.Data!.DesignID);
            item.ShowOwnedAmount = item.OwnedCount > 0;
        }
    }

    private async Task AircraftItemOnClick(ZAircraftGridItemData data)
    {
        // Comes first because RefreshPrices takes the aircraft from _selected, not from the
        // argument. If the choice is refused, the page stays as it is.
        if (!TryChoose(ref _selected, data))
            return;
        Design.Airplane design = data.Data!.Design;
        _name.Text = LocalizationManager.Get(design.NameID);
        // The text of the role lies two after the name: name 1000 has its role at 1002.
        _role.Text = LocalizationManager.Get(design.NameID + 2);
        _rarity.Rarity = (int)design.Star;
        _series.Text = ZUtility.GetSeriesName(design.Series);
        RefreshPrices();
        Arrows.Show(_previous, _next, data.Index, _aircraftAdapter.Data.Count);
        ShowAsDelivered(data.Data);
        _aircraftAdapter.RefreshItems();
        _aircraftAdapter.SmoothScroll(data.Index, ScrollSeconds);
        new ZentorEventHangarPurchaseAircraftSelectedArgs(data.Data.DesignID).SendEvent();
        // Awaited last, so that texts, prices and the grid don't wait for the aircraft to be set.
        await Hangar.SetPerformingAircraft(data.Data, -1);
    }

    private void RefreshPrices()
    {
        // Events can arrive while nothing is selected or no account is there; the old texts and
        // amounts then stay.
        if (Aircraft?.Design is not { } design || ZClient.Account is not { } account)
            return;
        ShowPrice(_btnPurchaseStone, _textRequiredStone, design.Stone, account.Stone);
        ShowPrice(_btnPurchaseCoin, _textRequiredCoin, design.Coin, account.Coin);
        // Only the first blueprint counts. An empty list gives 0, for which the owned amount is
        // set to 0 below without asking the item manager.
        _bluePrintDesignID = design.DesignDiagramID.FirstOrDefault();
        // Without a price in either currency, blueprints are the only way to get the aircraft, so
        // their source is shown.
        _textOnlyBuilt.Object.SetActive(design.Stone == 0 && design.Coin == 0);
        _textOnlyBuilt.Text = ZUtility.FindStageWithExtra(_bluePrintDesignID) is > 0 and var stage
            ? LocalizationManager.Format(InParcelsAndFrom, ZUtility.GetStageTitle(stage)) : LocalizationManager.Get(InParcels);
        _requiredBluePrintAmount = ZUtility.GetRequiredDesignDiagramPieces(_bluePrintDesignID);
        _ownedBluePrintAmount = _bluePrintDesignID == 0 ? 0 : ZItemManager.Instance!.GetOwnedItemCount(_bluePrintDesignID);
        // A requirement of 0 counts as enough: the explanation is hidden, and so is the button,
        // because it needs a requirement above 0.
        bool enough = _ownedBluePrintAmount >= _requiredBluePrintAmount;
        _btnSynthesis.Object.SetActive(_requiredBluePrintAmount > 0);
        _btnSynthesis.Interactable = enough;
        _blueprints.Object.SetActive(!enough);
        _blueprints.SetWindow(_bluePrintDesignID, 0);
        // The required number has at least two digits, so 3 of 5 reads "3 / 05".
        ZUtility.ShowCost(_textOwnedDesignCount, $"{NumberTexts.Grouped[_ownedBluePrintAmount]} / {_requiredBluePrintAmount:00}", enough);
        // Owning 15 of 20 fills 0.75 of the image, and 30 of 20 is cut to 1. A requirement of 0
        // leaves it empty and avoids the division.
        _imageOwnedDesign.FillAmount = _requiredBluePrintAmount > 0
            ? Math.Min((float)_ownedBluePrintAmount / _requiredBluePrintAmount, 1) : 0;
    }
}
