/*
 * Draws one option of a sort menu, whose sort value is set in the template. The menu adds its own
 * handler to Btn, passes its current sort and direction to RefreshUI, and takes its caption from
 * MethodName. The option itself neither sorts nor keeps the choice.
 */
using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>A sort order in a menu.</summary>
public abstract class UITesselSortItem<TSort> : Component where TSort : struct, Enum
{
    [FromTemplate] private readonly TSort _sortType = default;
    [FromTemplate] private readonly UIButton _btn = null!;
    [FromTemplate] private readonly UIText _textMethodName = null!;
    [FromTemplate] private readonly UIImage _imageSelectStatus = null!;
    [FromTemplate] private readonly UIImage _imageSortOrder = null!;
    [FromTemplate] private readonly Sprite _imageSelectingRes = null!;
    [FromTemplate] private readonly Sprite _imageUnselectingRes = null!;
    [FromTemplate] private readonly Sprite _imageAscendingRes = null!;
    [FromTemplate] private readonly Sprite _imageDescendingRes = null!;
    [FromTemplate] private readonly Colour _chosen = Colour.White;

    public UIButton Btn => _btn;

    public string MethodName => _textMethodName.Text;

    public TSort SortType => _sortType;

    public void RefreshUI(TSort sortType, bool isAscending)
    {
        bool chosen = EqualityComparer<TSort>.Default.Equals(sortType, _sortType);
        _imageSelectStatus.Sprite = chosen ? _imageSelectingRes : _imageUnselectingRes;
        // Only the chosen option shows the arrow, so the sprite set below stays unseen on the
        // others.
        _imageSortOrder.Object.SetActive(chosen);
        _imageSortOrder.Sprite = isAscending ? _imageAscendingRes : _imageDescendingRes;
        _textMethodName.Colour = chosen ? _chosen : Colour.White;
    }
}
