using System.Globalization;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The list of the player's aircraft. The selected one is shown in the hangar.</summary>
public sealed partial class UIHangarMainMenuHomePage : IUIHangarPageBase
{
    private const float IdleSeconds = 5, ScrollSeconds = 0.3f;
    private const long UpgradeOne = 810210028;

    [FromTemplate] private readonly UIAircraftTesselGridAdapter _aircraftAdapter = null!;
    [FromTemplate] private readonly UIAircraftTesselSortMenu _aircraftSortMenu = null!;
    [FromTemplate] private readonly UIText _count = null!;

    /// <summary>Name of the aircraft. Each visit begins with the first one of the list.</summary>
    [FromTemplate] private readonly UIText _textUpgrade = null!;

    [FromTemplate] private readonly UIReadySign _ready = null!;

    /// <summary>The button for favourites, with its label.</summary>
    [FromTemplate] private readonly SceneObject _lockBtn = null!;

    [FromTemplate] private readonly SceneObject _unlockBtn = null!;

    /// <summary>
    /// On the way to the paint shop, which is open from the end of the tutorial on if the design data doesn't say otherwise.
    /// </summary>
    [FromTemplate] private readonly UISystemLocker _uiSystemLocker = null!;

    private ZAircraftGridItemData? _selected;

    private ZAircraftData? Aircraft => _selected?.Data;

    public override void OnFocus()
    {
        if (!_aircraftAdapter.IsInitialized)
            return;
        if (_aircraftAdapter.Data.Count != ZUtility.GetOwnedAircraft().Count) // a prize was an aircraft
        {
            ReloadAircraftEntity(Aircraft?.Entity?.SerialNumber ?? 0).Forget();
            return;
        }

        foreach (ZAircraftGridItemData item in _aircraftAdapter.Data)
            Mark(item);
        _aircraftAdapter.RefreshItems();
    }

    protected override void OnCreated()
    {
        this.Listen(EGameEvent.AIRCRAFT_ENTITY_CHANGED, () => IsRunning ? ReloadAircraftEntity() : Task.CompletedTask);
        this.Listen<ZentorEventWindowClosedArgs>(EGameEvent.WINDOW_CLOSED, closed =>
        {
            if (IsRunning && closed.WindowName == ZDefine.WINDOW_HANGAR_AIRCRAFT_UPGRADE)
                RefreshSelected();
        });
    }

    protected override async Task OnLoad()
    {
        Hangar.ChangeAutoRotateIdleTime(IdleSeconds);
        _uiSystemLocker.Assign(GameTools.IsGuideFinished() ? ZDefine.SYSTEM_UNLOCK_ID_CUSTOMIZE : 0);
        _aircraftAdapter.Offset = 0; // the list may have been scrolled last time
        await ReloadAircraftEntity();
        await Wait.NextFrame(Disabled);
    }

    protected override void OnEntered()
    {
        new ZentorEventUIHangarHomeEnteredArgs().SendEvent();
        _uiSystemLocker.TryPlayUnlock().Forget();
    }

    protected override void OnLeft()
    {
        new ZentorEventHangarAircraftSelectedArgs(0).SendEvent();
        _selected = null;
    }

    [BoundInTemplate]
    public void ButtonLockOnClick() => SetFavorite(true);

    [BoundInTemplate]
    public void ButtonUnlockOnClick() => SetFavorite(false);

    [BoundInTemplate]
    public void ButtonUpgradeOnClick()
    {
        if (Aircraft is { } aircraft)
            ZUtility.Open<UIHangarAircraftUpgradeWindow>(window => window.Assign(aircraft));
    }

    [BoundInTemplate]
    public void ButtonWarehouseOnClick() => ZUtility.Open<UIWarehouseWindow>();

    [BoundInTemplate]
    public void ButtonPurchaseOnClick() => Hangar.MoveToPage(UIHangarMainMenuWindow.UIPageType.PurchaseCategory, false);

    [BoundInTemplate]
    public void ButtonSkinOnClick() => Hangar.MoveToPage(UIHangarMainMenuWindow.UIPageType.Skin, false);

    /// <param name="chosen">Number of the aircraft that is selected; 0 for the first one of the list.</param>
    private async Task ReloadAircraftEntity(long chosen = 0)
    {
        await Wait.Until(() => _aircraftAdapter.IsInitialized, Disabled);
        await Wait.NextFrame(Disabled);
        await WaitForStage();
        List<ZAircraftGridItemData> items = [.. ZUtility.GetOwnedAircraft().Select((aircraft, index) => new ZAircraftGridItemData
        {
            Index = index,
            Data = aircraft,
            OnClick = item => AircraftItemOnClick(item).Forget(),
            OnLongPress = ShowInfo,
            HighlightNodeNameNew = ZHighlight.Key(ZHighlight_Hangar_Aircraft_New.NODE_KEY_HANGAR_AIRCRAFT_NEW_ID,
                aircraft.Entity!.SerialNumber),
        })];
        items.ForEach(Mark);
        _selected = null;
        _count.Text = items.Count.ToString(CultureInfo.InvariantCulture);
        _aircraftAdapter.SetNewData(items);
        _aircraftSortMenu.SortByPreviousMethod(false);
        _aircraftAdapter.ResetItems();
        if (items.Count > 0)
            await AircraftItemOnClick(items.Find(item => item.Data!.Entity!.SerialNumber == chosen) ?? items[0]);
    }

    private async Task AircraftItemOnClick(ZAircraftGridItemData data)
    {
        if (!TryChoose(ref _selected, data))
            return;
        RefreshUI();
        new ZentorEventHangarAircraftSelectedArgs(data.Data!.Entity!.SerialNumber).SendEvent();
        Hangar.SelectedAircraft = data.Data;
        await Hangar.SetPerformingAircraft(data.Data, -1);
        Hangar.ResetAircraftCamera();
    }

    private void RefreshUI()
    {
        _aircraftAdapter.RefreshItems();
        _aircraftAdapter.SmoothScroll(_selected!.Index, ScrollSeconds);
        _textUpgrade.Text = LocalizationManager.Format(UpgradeOne, ZContentManager.Assets.GetAircraft(Aircraft!.DesignID).Name);
        _ready.Assign(Aircraft, ZAircraftData.Parts);
        bool favorite = Aircraft.IsFavorite;
        _lockBtn.SetActive(!favorite);
        _unlockBtn.SetActive(favorite);
    }

    /// <summary>Reads the selected aircraft again after its parts have changed.</summary>
    private void RefreshSelected()
    {
        if (_selected is not { Data.Entity: { } entity } selected || ZUtility.GetAircraftData(entity.SerialNumber) is not { } aircraft)
            return;
        selected.Data = Hangar.SelectedAircraft = aircraft;
        _aircraftAdapter.RefreshItems();
        _ready.Assign(aircraft, ZAircraftData.Parts);
    }

    private void SetFavorite(bool favorite)
    {
        if (Aircraft is not { Entity: { } entity } aircraft)
            return;
        if (favorite)
            ZUtility.AddAircraftToFavorite(entity.SerialNumber);
        else
            ZUtility.RemoveAircraftFromFavorite(entity.SerialNumber);
        aircraft.IsFavorite = favorite;
        _selected!.Dirty();
        RefreshUI();
    }

    private void ShowInfo(ZAircraftGridItemData item) =>
        ZUtility.Open<UIHangarAircraftInfoWindow>(window => window.Assign(item.Data!, 0));
}
