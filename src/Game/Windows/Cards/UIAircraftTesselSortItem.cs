/*
 * Shows one sort type as an option of the sort menu. It keeps no state of its own about the
 * choice: the menu listens to its button and, after each sort, calls RefreshUI on all options with
 * the current type and direction.
 */
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>One way to sort, in the menu.</summary>
public sealed class UIAircraftTesselSortItem : Component
{
    [FromTemplate] private readonly UIAircraftTesselGridAdapter.SortType _sortType = 0;
    [FromTemplate] private readonly UIButton _btn = null!;
    [FromTemplate] private readonly UIText _textMethodName = null!;
    [FromTemplate] private readonly UIImage _imageSelectStatus = null!;
    [FromTemplate] private readonly UIImage _imageSortOrder = null!;
    [FromTemplate] private readonly Sprite _imageSelectingRes = null!;
    [FromTemplate] private readonly Sprite _imageUnselectingRes = null!;
    [FromTemplate] private readonly Sprite _imageAscendingRes = null!;
    [FromTemplate] private readonly Sprite _imageDescendingRes = null!;
    /// <summary>
    /// Colour of the name while chosen; otherwise the name is white.
    /// </summary>
    [FromTemplate] private readonly Colour _chosen = Colour.White;

    public UIButton Btn => _btn;

    /// <summary>
    /// Read from the label itself, so the menu's heading repeats the text that the option shows.
    /// </summary>
    public string MethodName => _textMethodName.Text;

    public UIAircraftTesselGridAdapter.SortType SortType => _sortType;

    public void RefreshUI(UIAircraftTesselGridAdapter.SortType sortType, bool isAscending)
    {
        bool chosen = sortType == _sortType;
        _imageSelectStatus.Sprite = chosen ? _imageSelectingRes : _imageUnselectingRes;
        // Only the chosen option shows an arrow, since the direction belongs to the current sort.
        _imageSortOrder.Object.SetActive(chosen);
        _imageSortOrder.Sprite = isAscending ? _imageAscendingRes : _imageDescendingRes;
        _textMethodName.Colour = chosen ? _chosen : Colour.White;
    }
}
