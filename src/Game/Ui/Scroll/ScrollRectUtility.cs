using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Calculates how far to scroll to show an element. All results are vertical positions from 0 to 1.</summary>
public static class ScrollRectUtility
{
    /// <summary>Position at which the element's upper edge is at the view's upper edge.</summary>
    public static float GetTargetVerticalNormalizedPosition(UIScrollView scrollRect, RectTransform target) =>
        Measure(scrollRect, target, out Measures span)
            ? Clamp((span.TargetTop - span.ContentBottom - span.View) / span.Hidden)
            : scrollRect.VerticalPosition;

    /// <param name="viewportNormalizedPosition">Height in the view: 0 is its upper edge, 1 its lower one.</param>
    /// <param name="targetPivot">Height of the element that comes there: 0 is its lower edge, 1 its upper one.</param>
    public static float GetTargetVerticalNormalizedPosition(
        UIScrollView scrollRect, RectTransform target, float viewportNormalizedPosition, float targetPivot) =>
        Measure(scrollRect, target, out Measures span)
            ? Clamp((span.View * viewportNormalizedPosition + float.Lerp(span.TargetBottom, span.TargetTop, targetPivot)
                - span.ContentBottom - span.View) / span.Hidden)
            : scrollRect.VerticalPosition;

    /// <summary>Position that shows the element with as little scrolling as possible. One that is in view already stays.</summary>
    /// <param name="pad">Distance to keep free above and below.</param>
    public static float GetTargetPreferredVerticalNormalizedPosition(UIScrollView scrollRect, RectTransform target, Vector2 pad)
    {
        if (!Measure(scrollRect, target, out Measures span))
            return scrollRect.VerticalPosition;
        if (span.TargetTop > span.ViewTop - pad.X)
            return Clamp((span.TargetTop + pad.X - span.ContentBottom - span.View) / span.Hidden);
        if (span.TargetBottom < span.ViewTop - span.View + pad.Y)
            return Clamp((span.TargetBottom - pad.Y - span.ContentBottom) / span.Hidden);
        return scrollRect.VerticalPosition;
    }

    /// <summary>True when a part of the target is within the height of the view.</summary>
    public static bool IsInView(UIScrollView scroll, RectTransform target)
    {
        (float Bottom, float Top) place = Heights(target), view = Heights(scroll.Viewport!);
        return place.Top > view.Bottom && place.Bottom < view.Top;
    }

    private readonly record struct Measures(
        float TargetBottom, float TargetTop, float ContentBottom, float ViewTop, float View, float Hidden);

    /// <summary>False when the whole content is in view, so that there is nothing to scroll.</summary>
    private static bool Measure(UIScrollView scroll, RectTransform target, out Measures span)
    {
        (float targetBottom, float targetTop) = Heights(target);
        (float contentBottom, float contentTop) = Heights(scroll.Content);
        (float viewBottom, float viewTop) = Heights(scroll.Viewport!);
        float view = viewTop - viewBottom, hidden = contentTop - contentBottom - view;
        span = new Measures(targetBottom, targetTop, contentBottom, viewTop, view, hidden);
        return hidden > 0.01f;
    }

    internal static (float Bottom, float Top) Heights(RectTransform rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        return (corners[0].Y, corners[1].Y);
    }

    private static float Clamp(float value) => Math.Clamp(value, 0, 1);
}
