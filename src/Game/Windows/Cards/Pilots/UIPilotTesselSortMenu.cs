/*
 * Connects the generic sort menu to the pilot grid and gives each place its own key for the saved
 * choice.
 */
using Zentor.Engine;
using SortType = Zentor.Game.Windows.UIPilotTesselGridAdapter.SortType;

namespace Zentor.Game.Windows;

/// <inheritdoc cref="UITesselSortMenu{TSort}"/>
public sealed class UIPilotTesselSortMenu : UITesselSortMenu<SortType>
{
    /// <summary>
    /// The number becomes part of the save key, so a changed number no longer finds the old choice.
    /// </summary>
    public enum SaveType
    {
        None = 0,
        Formation = 1,
        PilotTraining = 2,
    }

    [FromTemplate] private readonly SaveType _saveType = SaveType.None;

    /// <summary>Set by the template that contains the menu.</summary>
    [FromTemplate(Optional = true)] private readonly UIPilotTesselGridAdapter _adapter = null!;

    protected override bool IsSaved => _saveType != SaveType.None;

    /// <summary>
    /// PilotTraining, for example, gives a key that ends in "_2".
    /// </summary>
    public override string GetSaveKey() => $"{ZDefine.KEY_SORTING_PILOT}_{(int)_saveType}";

    protected override void Sort(SortType type, bool ascending, bool doRefresh) => _adapter.Sort(type, ascending, doRefresh);
}
