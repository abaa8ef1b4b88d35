namespace Zentor.Engine;

/// <summary>Shows which part of a scroll view's content is seen.</summary>
public sealed class UIScrollBar : Component
{
    /// <summary>The moving part.</summary>
    [FromTemplate]
    public RectTransform Handle { get; set; } = null!;

    internal void Show(UIScrollView view)
    {
        int axis = view.Vertical ? 1 : 0;
        float content = view.Content.Size.Along(axis), window = view.Viewport!.Size.Along(axis);
        float length = content > 0 ? Math.Clamp(window / content, 0.05f, 1) : 1;
        float start = Math.Clamp(axis == 1 ? view.VerticalPosition : view.HorizontalPosition, 0, 1) * (1 - length);
        Handle.AnchorMin = Handle.AnchorMin.With(axis, start);
        Handle.AnchorMax = Handle.AnchorMax.With(axis, start + length);
        Object.SetActive(length < 1); // nothing to scroll, no bar
    }
}
