/*
 * Fills the lists of aircraft and pilots and handles clicks on their cards. ShowAircraft and
 * ShowPilots pass their own items to the generic ShowCards, which marks each card through Holder,
 * then sorts, scrolls and redraws. A click is checked first, then writes the serial number to
 * _result and shows the list again with load false, which keeps the cards and renews their marks.
 * The command's lists of users are only read here, so they keep describing the state at opening.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

// Lists of aircraft and pilots. Their cards show the place that uses them, and whether they are away or not allowed.
public sealed partial class UIFormationEditWindow
{
    [FromTemplate] private readonly UIAircraftInfo _aircraftInfo = null!;
    [FromTemplate] private readonly UIAircraftTesselGridAdapter _aircraftAdapter = null!;
    [FromTemplate] private readonly UIAircraftTesselSortMenu _aircraftSortMenu = null!;
    [FromTemplate] private readonly UIPilotInfo _pilotInfo = null!;
    [FromTemplate] private readonly UIPilotTesselGridAdapter _pilotAdapter = null!;
    [FromTemplate] private readonly UIPilotTesselSortMenu _pilotSortMenu = null!;
    [FromTemplate] private readonly UIButton _btnAircraftInfo = null!;
    [FromTemplate] private readonly UIButton _btnPilotInfo = null!;

    /// <summary>
    /// Read from the cards' marks and not from _result, so it is up to date only after ShowCards
    /// has run. Null when no card is marked or the marked one is empty.
    /// </summary>
    private ZAircraftData? SelectedAircraft => _aircraftAdapter.Data.Find(item => item.IsSelected)?.Data;

    private ZPilotData? SelectedPilot => _pilotAdapter.Data.Find(item => item.IsSelected)?.Data;

    private void ShowAircraft(bool load)
    {
        ShowCards(load ? AircraftItems() : null, _aircraftAdapter, _aircraftSortMenu,
            item => item.Data?.Entity?.SerialNumber, _result.SelectedAircraft, _cmd.UsingAircrafts);
        _aircraftInfo.Assign(SelectedAircraft);
        _btnAircraftInfo.Object.SetActive(SelectedAircraft != null);
    }

    private void ShowPilots(bool load)
    {
        ShowCards(load ? PilotItems() : null, _pilotAdapter, _pilotSortMenu,
            item => item.Data?.Entity?.SerialNumber, _result.SelectedPilot, _cmd.UsingPilots);
        _pilotInfo.Assign(SelectedPilot);
        _btnPilotInfo.Object.SetActive(SelectedPilot != null);
    }

    /// <param name="news">Null when the cards exist already and only their marks have changed.</param>
    private void ShowCards<TData, TCell, TSort>(
        List<TData>? news, UIUnitTesselGridAdapter<TData, TCell, TSort> grid,
        UITesselSortMenu<TSort> menu, Func<TData, long?> idOf, long selected, List<UsingInfo> users)
        where TData : ZUnitGridItemData<TData> where TCell : UIUnitTesselItem<TData, TSort> where TSort : struct, Enum
    {
        if (news != null)
            grid.SetNewData(news);
        // Cards without an entity, such as the empty one, are skipped. Suppose place A is edited,
        // and the users are 5 for A and 8 for B. With 5 selected, 8 is equipped by B. Once the
        // player selects 8, it is selected under A's name, and 5 is no longer equipped, because
        // uses by the edited place itself don't count.
        foreach (TData item in grid.Data)
            if (idOf(item) is { } id)
                (item.IsSelected, item.IsEquipped, item.UserName) = Holder(id, selected, users);
        // New cards are marked before this, and the position is looked up only after sorting,
        // since sorting can move the selected card.
        if (news != null)
        {
            menu.SortByPreviousMethod(false);
            grid.ResetItems();
            ScrollTo(grid, grid.Data.FindIndex(item => item.IsSelected)).Forget();
        }

        grid.RefreshItems();
    }

    /// <summary>Scrolls the list to the place's current item.</summary>
    private async Task ScrollTo(RecyclingView list, int item)
    {
        const float Middle = 0.5f;
        // A list that has just been filled may not be initialized yet. The wait is tied to
        // Disabled, so it doesn't outlast the window's display.
        await Wait.Until(() => list.IsInitialized, Disabled);
        // FindIndex gives -1 when no card is selected; that becomes 0, the top of the list.
        list.ScrollTo(Math.Max(item, 0), Middle, Middle);
    }

    private List<ZAircraftGridItemData> AircraftItems()
    {
        Action<ZAircraftGridItemData> choose = item => AircraftItemOnClick(item).Forget();
        HashSet<long> away = Away();
        // Aircraft of other tiers stay in the list with a mark, and a click on them explains the
        // rule instead of choosing them.
        List<Tier> tiers = ZUtility.GetAvailableTierByStage(_cmd.StageID);
        List<ZAircraftGridItemData> items = [.. ZUtility.GetOwnedAircraft().Select(aircraft => new ZAircraftGridItemData
        {
            Data = aircraft,
            IsTierNotMatch = !tiers.Contains(aircraft.Design.Tier),
            IsDeployed = IsAmong(_cmd.OnDutyAircrafts, aircraft.Entity!.SerialNumber),
            IsAway = away.Contains(aircraft.Entity.SerialNumber),
            OnClick = choose,
            OnLongPress = item => ShowAircraftInfo(item.Data),
        })];
        if (_cmd.EditType != UIEditType.LeaderAircraft) // a fleet needs a leader
            items.Insert(0, new ZAircraftGridItemData { OnClick = choose });
        return items;
    }

    private List<ZPilotGridItemData> PilotItems()
    {
        // Fetched once for the whole list, not once for each pilot. IsAway only informs: unlike
        // IsDeployed, it doesn't stop the choice.
        HashSet<long> away = Away();
        Action<ZPilotGridItemData> choose = item => PilotItemOnClick(item).Forget();
        return
        [
            new ZPilotGridItemData { OnClick = choose },
            .. ZUtility.GetJoinedPilot().Select(pilot => new ZPilotGridItemData
            {
                Data = pilot,
                IsDeployed = IsAmong(_cmd.OnDutyPilots, pilot.Entity!.SerialNumber),
                IsAway = away.Contains(pilot.Entity.SerialNumber),
                OnClick = choose,
                OnLongPress = item => ShowPilotInfo(item.Data),
            }),
        ];
    }

    /// <summary>
    /// Entities on dispatch missions that could fly in the fleet. For another mission they can't be chosen, which their cards show anyway.
    /// </summary>
    private HashSet<long> Away() => _cmd.Wanted == null ? ZUtility.GetUnitsOnErrands() : [];

    /// <summary>
    /// The question about a swap comes first, and refusing it ends the click. A wrong tier is then
    /// explained, while an aircraft on a mission is refused without a message here. The empty card
    /// has none of these marks unless they are set elsewhere, and it stores 0 for no aircraft.
    /// </summary>
    private async Task AircraftItemOnClick(ZAircraftGridItemData item)
    {
        if (item.IsEquipped && !await MaySwap())
            return;
        if (item.IsTierNotMatch)
            Explain(ZDefine.LOCALIZATION_TIER_NOT_MATCH, ZUtility.GetFirstChapter(item.Data!.Design.Tier));
        if (item.IsTierNotMatch || item.IsDeployed)
            return;
        _result.SelectedAircraft = item.Data?.Entity?.SerialNumber ?? 0;
        ShowAircraft(load: false);
        ShowChosen();
    }

    private async Task PilotItemOnClick(ZPilotGridItemData item)
    {
        // && binds tighter than ||, so a pilot on a mission is refused even after the player has
        // agreed to a swap.
        if (item.IsEquipped && !await MaySwap() || item.IsDeployed)
            return;
        _result.SelectedPilot = item.Data?.Entity?.SerialNumber ?? 0;
        ShowPilots(load: false);
        ShowChosen();
    }

    private static void ShowAircraftInfo(ZAircraftData? aircraft)
    {
        // Data is null for an empty card, and then no window is opened.
        if (aircraft != null)
            ZUtility.Open<UIHangarAircraftInfoWindow>(window => window.Assign(aircraft, 0));
    }

    private static void ShowPilotInfo(ZPilotData? pilot)
    {
        if (pilot != null)
            ZUtility.Open<UIPilotTrainItem>(ZDefine.WINDOW_PILOT_TRAIN_ITEM_WINDOW, window => window.Assign(pilot, true, true));
    }

    /// <summary>Whether the edited place uses it, whether another one does, and the name for the card.</summary>
    private (bool IsSelected, bool IsEquipped, string UserName) Holder(long id, long selected, List<UsingInfo> users) => id == selected
        ? (true, false, _cmd.CurUserName)
        : (false, users.Exists(user => user.ID == id && user.UserName != _cmd.CurUserName),
            users.Find(user => user.ID == id).UserName ?? "");

    /// <summary>
    /// Compares only the number, whereas Holder leaves out uses under the edited place's own name.
    /// </summary>
    private static bool IsAmong(List<UsingInfo> users, long id) => users.Exists(user => user.ID == id);
}
