using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Trial: shows the grid until the hangar's own pages are there.</summary>
public sealed class UIAircraftListWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIAircraftTesselGridAdapter _grid = null!;
    [FromTemplate] private readonly UIAircraftTesselSortMenu _sortMenu = null!;

    protected override void OnOpening() => Fill();

    private void Fill()
    {
        List<ZAircraftData> owned = ZUtility.GetOwnedAircraft();
        List<ZAircraftGridItemData> items = [.. owned.Select(data => new ZAircraftGridItemData { Data = data })];
        foreach (long id in ZentorDocument.Instance!.Airplanes.Keys)
            if (!owned.Exists(data => data.DesignID == id))
                items.Add(new ZAircraftGridItemData { Data = ZUtility.GetDummyAircraftData(id), ShowNotOwned = true });
        foreach (ZAircraftGridItemData item in items)
            item.OnClick = Choose;
        _grid.SetNewData(items);
        _sortMenu.SortByPreviousMethod(false);
        _grid.ResetItems();
    }

    private void Choose(ZAircraftGridItemData chosen)
    {
        foreach (ZAircraftGridItemData item in _grid.Data)
            item.IsSelected = item == chosen;
        _grid.RefreshItems();
    }
}
