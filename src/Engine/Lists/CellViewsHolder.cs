namespace Zentor.Engine;

/// <summary>A cell of a grid.</summary>
public class CellViewsHolder : ViewsHolder
{
    public virtual RectTransform GetViews() => Root.Rect;
}
