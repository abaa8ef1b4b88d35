/*
 * Lists the player's aircraft in a grid and opens the window to sell or decompose the selected
 * one. OnLoad fetches the aircraft on missions and then calls Reload, which builds new grid items
 * from the owned aircraft and ends without a selection. Select is the one place that changes the
 * selection, and it brings the info panel, the stand and the buttons in line with it. An aircraft
 * on a mission or a favourite can still be selected: Part refuses it with a message once a button
 * is clicked.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>
/// The player's aircraft, to sell or take apart. The last one of tier 1, favourites and those on missions can't be chosen.
/// </summary>
public sealed class UIWarehouseAircraftPage : IUIWarehousePageBase
{
    private const long
        OnDutyTitle = ZDefine.LOCALIZATION_WAREHOUSE_AIRCRAFT_IS_DEPLOYED_HINT_TITLE,
        OnDuty = ZDefine.LOCALIZATION_WAREHOUSE_AIRCRAFT_IS_DEPLOYED_HINT_CONTENT,
        FavouriteTitle = ZDefine.LOCALIZATION_WAREHOUSE_AIRCRAFT_IS_FAVORITE_HINT_TITLE,
        Favourite = ZDefine.LOCALIZATION_WAREHOUSE_AIRCRAFT_IS_FAVORITE_HINT_CONTENT;

    [FromTemplate] private readonly UIButton _btnDecompose = null!;
    [FromTemplate] private readonly UIButton _btnSell = null!;
    [FromTemplate] private readonly UIButton _btnAircraftInfo = null!;
    [FromTemplate] private readonly UIAircraftInfo _info = null!;
    [FromTemplate] private readonly UIAircraftTesselGridAdapter _adapter = null!;
    [FromTemplate] private readonly UIAircraftTesselSortMenu _sortMenu = null!;
    [FromTemplate] private readonly UIText _textCount = null!;

    /// <summary>
    /// Serial numbers of aircraft on missions, as of the last OnLoad. Reload after an entity change
    /// uses them without asking the server again.
    /// </summary>
    private readonly HashSet<long> _deployingAircraftIDList = [];
    private ZAircraftGridItemData? _selectedAircraft;
    private int _tierOneAircraftCount;

    private ZAircraftData? Selected => _selectedAircraft?.Data;

    protected override void OnCreated()
    {
        _btnDecompose.Click.Add(() => Part<UIWarehouseAircraftDecomposeConfirmWindow>());
        _btnSell.Click.Add(() => Part<UIWarehouseAircraftSellConfirmWindow>());
        _btnAircraftInfo.Click.Add(() => ShowInfo(_selectedAircraft));
        this.Listen(EGameEvent.AIRCRAFT_ENTITY_CHANGED, () => Object.ActiveInHierarchy ? Reload() : Task.CompletedTask);
    }

    protected override async Task OnLoad()
    {
        // Must come first, because Reload copies the mission state into the grid items.
        await UpdateDeploymentInfo();
        await Reload();
        _adapter.Offset = 0; // the list may have been scrolled last time
    }

    private async Task UpdateDeploymentInfo()
    {
        // Cleared before the request, so a failed answer leaves no aircraft marked as deployed.
        _deployingAircraftIDList.Clear();
        NetDispatchMissionAck ack = await ZClient.Instance!.GetDispatchMission();
        if (ack.Succeed())
            _deployingAircraftIDList.UnionWith((ack.Infos ?? [])
                .SelectMany(errand => DispatchEntity.Resolve(errand.Mission_CID)?.OnDutyAirplane ?? []).Select(id => id.ID));
    }

    /// <summary>Updates the list without a selection, because the selected aircraft may be gone.</summary>
    private async Task Reload()
    {
        await Wait.Until(() => _adapter.IsInitialized, Disabled);
        await Wait.NextFrame(Disabled);
        List<ZAircraftData> owned = ZUtility.GetOwnedAircraft();
        // Select reads this count, so it has to be set before the call at the end.
        _tierOneAircraftCount = owned.Count(aircraft => aircraft.Design.Tier == Tier.Tier1);
        _textCount.Text = $"{owned.Count}";
        _adapter.SetNewData([.. owned.Select((aircraft, index) => new ZAircraftGridItemData
        {
            Index = index,
            Data = aircraft,
            IsDeployed = _deployingAircraftIDList.Contains(aircraft.Entity!.SerialNumber),
            OnClick = Select,
            OnLongPress = ShowInfo,
        })]);
        _sortMenu.SortByPreviousMethod(false);
        _adapter.ResetItems();
        Select(null);
    }

    private void Select(ZAircraftGridItemData? item)
    {
        // The old item loses its mark first, so selecting the same item again still leaves it
        // marked.
        if (_selectedAircraft != null)
            _selectedAircraft.IsSelected = false;
        _selectedAircraft = item;
        if (item != null)
            item.IsSelected = true;
        _adapter.RefreshItems();
        _info.Assign(Selected);
        Warehouse.ShowOnStand(Selected);
        // Keeps the player from giving up the last aircraft of tier 1. With one of tier 1 and
        // three of tier 2, the buttons work for the tier 2 ones only; with two of tier 1 they work
        // for those, too.
        _btnDecompose.Interactable = _btnSell.Interactable = Selected != null
            && (Selected.Design.Tier != Tier.Tier1 || _tierOneAircraftCount > 1);
        _btnAircraftInfo.Object.SetActive(Selected != null);
    }

    private static void ShowInfo(ZAircraftGridItemData? item)
    {
        if (item?.Data is { } aircraft)
            ZUtility.Open<UIHangarAircraftInfoWindow>(window => window.Assign(aircraft, 0));
    }

    private void Part<T>() where T : UIWarehouseAircraftConfirmWindow
    {
        if (Selected is not { } aircraft)
            return;
        // A mission is checked before the favourite mark, so an aircraft with both gets only the
        // mission message.
        if (_selectedAircraft!.IsDeployed)
            Explain(OnDutyTitle, OnDuty);
        else if (aircraft.IsFavorite)
            Explain(FavouriteTitle, Favourite);
        else
            ZUtility.Open<T>(window => window.Assign(aircraft));
    }

    private static void Explain(long title, long message) => ZUtility.ShowMessageWindow(new UIMessageWindow.MessageCmd
    {
        ButtonMode = UIMessageWindow.ButtonMode.Confirm, Title = LocalizationManager.Get(title), Msg = LocalizationManager.Get(message),
    });
}
