using Zentor.Engine;
using SortType = Zentor.Game.Windows.UIAircraftTesselGridAdapter.SortType;

namespace Zentor.Game.Windows;

/// <inheritdoc cref="UITesselSortMenu{TSort}"/>
public sealed class UIAircraftTesselSortMenu : UITesselSortMenu<SortType>
{
    public enum SaveType
    {
        None = 0,
        Formation = 1,
        HangarMainMenu = 2,
        Warehouse = 3,
    }

    [FromTemplate] private readonly SaveType _saveType = SaveType.None;

    /// <summary>Set by the template that contains the menu.</summary>
    [FromTemplate(Optional = true)] private readonly UIAircraftTesselGridAdapter _adapter = null!;

    protected override bool IsSaved => _saveType != SaveType.None;

    public override string GetSaveKey() => $"{ZDefine.KEY_SORTING_AIRCRAFT}_{(int)_saveType}";

    protected override void Sort(SortType type, bool ascending, bool doRefresh) => _adapter.Sort(type, ascending, doRefresh);
}
