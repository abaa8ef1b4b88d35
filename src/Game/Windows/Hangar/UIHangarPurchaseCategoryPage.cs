/*
 * Shows a card for each series or tier that has aircraft in the store, and presents the aircraft
 * of the chosen card one after another on the hangar's model. Loading builds the cards from the
 * hangar's tables; the filter then hides those that don't match and chooses the first one left.
 * The choice is stored in Hangar.FilterSeries, through which Shown finds the aircraft. Choosing a
 * card loads its first aircraft and then starts a timer that moves on to the next, until the page
 * is disabled or the details are opened.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The page of series and tiers in the store. The aircraft of the selected one are shown in turns.</summary>
public sealed class UIHangarPurchaseCategoryPage : IUIHangarPageBase
{
    public enum UIFilterType
    {
        All = 0,
        T1 = 1,
        T2 = 2,
        T3 = 3,
        T4 = 4,
    }

    private const float NextSeconds = 5;

    /// <summary>The chosen filter, kept until the program ends.</summary>
    private static UIFilterType _uiFilterType;

    [FromTemplate] private readonly UIScrollView _scrollRect = null!;
    [FromTemplate] private readonly SceneObject _uiCategoryItemRes = null!;
    [FromTemplate] private readonly SceneObject _rectCategoryRoot = null!;
    [FromTemplate] private readonly UIText _textSelectedCategoryName = null!;
    [FromTemplate] private readonly UIText _textLine = null!;
    [FromTemplate] private readonly UIText _textFilterMenu = null!;
    [FromTemplate] private readonly UIButton _btnFilterMenu = null!;
    [FromTemplate] private readonly SceneObject _goFilterMenu = null!;
    [FromTemplate] private readonly UIHangarFilterItem[] _uiFilterItems = null!;

    private readonly List<UIAircraftCategoryItem> _uiCategoryItemList = [];
    private UIAircraftCategoryItem? _selectedCategoryItem;
    /// <summary>
    /// Position in Shown. It has to go back to 0 when another card is chosen, because the new list
    /// may be shorter.
    /// </summary>
    private int _performAircraftIndex;
    private OpenMenu _openMenu = null!;
    private Tween? _next;

    /// <summary>
    /// Looked up anew at each use, so it follows FilterSeries. A name that isn't in the table gives
    /// an empty list instead of an error.
    /// </summary>
    private List<ZAircraftData> Shown =>
        Hangar.SeriesAircraftTable.TryGetValue(Hangar.FilterSeries, out UIHangarMainMenuWindow.CategoryData? found)
            ? found.AircraftList : [];

    /// <summary>
    /// Counts from the first tier: Tier3 is two after Tier1, so T1 + 2 gives T3. This relies on the
    /// four tiers having consecutive values; any other tier becomes All.
    /// </summary>
    public static UIFilterType ConvertTierToUIFilterType(Tier tier) =>
        tier is >= Tier.Tier1 and <= Tier.Tier4 ? UIFilterType.T1 + (tier - Tier.Tier1) : UIFilterType.All;

    /// <summary>
    /// The model must not change behind the details. OnFocus starts the timer again.
    /// </summary>
    public override void OnAircraftInfoOpened() => StopAutoNext();

    public override void OnFocus() => StartAutoNext();

    protected override void OnCreated()
    {
        _openMenu = new OpenMenu(() => ShowFilterMenu(false), _btnFilterMenu.Object.Get<UIGraphic>()!, _goFilterMenu.Get<UIGraphic>()!);
        foreach (UIHangarFilterItem item in _uiFilterItems)
            item.Btn.Click.Add(() =>
            {
                // Must be set before the refresh, which reads the filter from this field.
                _uiFilterType = item.FilterType;
                RefreshCategory();
            });
    }

    protected override void OnDisabled()
    {
        ShowFilterMenu(false);
        StopAutoNext();
    }

    protected override async Task OnLoad()
    {
        Hangar.ChangeAutoRotateIdleTime(0);
        // The stage has to be there first, because building the cards also chooses one and loads
        // its model into the scene.
        await WaitForStage();
        InitCategoryInfo();
        await Wait.NextFrame(Disabled);
    }

    protected override void OnEntered()
    {
        new ZentorEventUIHangarPurchaseCategoryEnteredArgs().SendEvent();
        ZLobbyModule.Instance?.SetMoveToPageForcibly(this, true);
    }

    protected override void OnLeft() => ZLobbyModule.Instance?.SetMoveToPageForcibly(this, false);

    [BoundInTemplate]
    public void ButtonConfirmOnClick() => Hangar.MoveToPage(UIHangarMainMenuWindow.UIPageType.PurchaseContent, false);

    [BoundInTemplate]
    public void ButtonCloseOnClick() => Hangar.MoveToPage(UIHangarMainMenuWindow.UIPageType.Home, false);

    [BoundInTemplate]
    public void ButtonFilterMenuOnClick() => ShowFilterMenu(!_goFilterMenu.ActiveSelf);

    private void ShowFilterMenu(bool show)
    {
        _goFilterMenu.SetActive(show);
        _openMenu.Show(show);
    }

    private void InitCategoryInfo()
    {
        Hangar.FilterSeries = "";
        // The old cards are destroyed below, so the next selection must not try to switch off the
        // frame of one of them.
        _selectedCategoryItem = null;
        foreach (UIAircraftCategoryItem old in _uiCategoryItemList)
            old.Object.Destroy();
        _uiCategoryItemList.Clear();
        foreach ((string series, UIHangarMainMenuWindow.CategoryData category) in Hangar.SeriesAircraftTable)
        {
            if (category.AircraftList.Count == 0)
                continue; // no aircraft has this tier yet
            SceneObject copy = _uiCategoryItemRes.Copy(_rectCategoryRoot);
            copy.Name = "Category_" + series;
            copy.SetActive(true);
            UIAircraftCategoryItem item = copy.Get<UIAircraftCategoryItem>()!;
            item.SetSeriesName(series);
            item.SetTitle(category.IsTier ? ZUtility.GetTierFullName(category.Tier) : ZUtility.GetSeriesTitle(series));
            item.ShowOwnedInfo(true, category.AircraftList.Count);
            item.ActivateSelectFrame(false);
            // Item and category are new variables in each pass of the loop, so each handler keeps
            // its own card.
            item.Btn.Click.Add(() => CategoryItemSelected(item, category.IsTier));
            item.UIHighlightNew?.Assign(ZHighlight.Key(ZHighlight_Hangar_Buy_New.NODE_KEY_HANGAR_BUY_ID_NEW, series));
            item.UIHighlightSynthesis?.Assign(ZHighlight.Key(ZHighlight_Hangar_Synthesis.NODE_KEY_HANGAR_SYNTHESIS_ID, series));
            _uiCategoryItemList.Add(item);
        }

        // The name of the enum member is compared with the name of the card. The filter T2 appears
        // only if there is a card called "T2", so renaming the member or the tier's short name
        // would hide it.
        foreach (UIHangarFilterItem filter in _uiFilterItems)
            filter.Object.SetActive(filter.FilterType == UIFilterType.All
                || _uiCategoryItemList.Exists(item => item.SeriesName == filter.FilterType.ToString()));
        RefreshCategory();
    }

    private void RefreshCategory()
    {
        ShowFilterMenu(false);
        foreach (UIHangarFilterItem filter in _uiFilterItems)
        {
            filter.Icon.SetActive(filter.FilterType == _uiFilterType);
            if (filter.FilterType == _uiFilterType)
                _textFilterMenu.Text = filter.Text.Text;
        }

        // Collects the names under the matching tiers. A series with aircraft in two tiers is
        // listed under both, and the set keeps it once when all tiers are shown.
        HashSet<string> shown = [.. Hangar.FilterSeriesTable
            .Where(tier => _uiFilterType == UIFilterType.All || _uiFilterType == ConvertTierToUIFilterType(tier.Key))
            .SelectMany(tier => tier.Value)];
        foreach (UIAircraftCategoryItem item in _uiCategoryItemList)
            item.Object.SetActive(shown.Contains(item.SeriesName));
        // Relies on the loop above having set which cards are active. If none is visible, the
        // previous choice stays.
        if (_uiCategoryItemList.Find(item => item.Object.ActiveSelf) is { } first)
            CategoryItemSelected(first, Hangar.SeriesAircraftTable[first.SeriesName].IsTier).Forget();
        _scrollRect.VerticalPosition = 1;
    }

    private async Task CategoryItemSelected(UIAircraftCategoryItem item, bool isTierCategory)
    {
        // Leaves before anything is changed, because the hangar would drop the request for a model
        // and the marked card would no longer match the aircraft shown.
        if (Hangar.IsAircraftModelLoading)
            return;
        _selectedCategoryItem?.ActivateSelectFrame(false);
        _selectedCategoryItem = item;
        item.ActivateSelectFrame(true);
        Hangar.FilterSeries = item.SeriesName;
        _textSelectedCategoryName.Text = LocalizationManager.Format(
            isTierCategory ? ZDefine.LOCALIZATION_PURCHASE_CATEGORY_TITLE_TIER : ZDefine.LOCALIZATION_PURCHASE_CATEGORY_TITLE_SERIES,
            ZUtility.GetSeriesTitle(item.SeriesName));
        _performAircraftIndex = 0;
        // Awaited, so that the time for the first aircraft starts only after its model has loaded.
        await RefreshAircraftModel();
        StartAutoNext();
    }

    private Task RefreshAircraftModel()
    {
        // An empty list gives null, which clears the hangar's texts and removes its model. The
        // index -1 below asks for the aircraft under its own name, in its current skin.
        ZAircraftData? aircraft = _performAircraftIndex < Shown.Count ? Shown[_performAircraftIndex] : null;
        _textLine.Text = aircraft == null ? "" : LocalizationManager.Get(aircraft.Design.NameID);
        return Hangar.SetPerformingAircraft(aircraft, -1);
    }

    private void StartAutoNext()
    {
        // Ends the previous timer first, so that two never advance the aircraft side by side.
        StopAutoNext();
        if (IsRunning) // the page may have been left while the model was loading
            _next = Tween.After(NextSeconds, AutoNextAircraft, this);
    }

    private void StopAutoNext() => _next?.Kill();

    private void AutoNextAircraft()
    {
        if (Hangar.IsAircraftModelLoading)
            return;
        // A single aircraft isn't loaded again, but the timer still goes on.
        if (Shown.Count > 1)
        {
            // Wraps round at the end: with three aircraft the index runs 0, 1, 2 and then 0 again.
            _performAircraftIndex = (_performAircraftIndex + 1) % Shown.Count;
            RefreshAircraftModel().Forget();
        }

        StartAutoNext();
    }
}
