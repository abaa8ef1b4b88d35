using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Scrolls the scroll view on the same object smoothly to an element. A drag by the player stops it.</summary>
public sealed class ScrollRectAnimator : Component, IDrag
{
    /// <summary>Remaining share of the way at which the animation ends.</summary>
    private const float Arrived = 0.001f;

    /// <summary>
    /// Remaining distance, as a share of the scroll range, at which the animation ends. A very short way then ends at once.
    /// </summary>
    private const float Close = 0.0002f;

    private UIScrollView m_ScrollRect = null!;
    private CancellationTokenSource? m_AnimationRoutine;

    public bool isAnimating => m_AnimationRoutine != null;

    /// <param name="smoothTime">Seconds that it takes, roughly.</param>
    public void AnimateVerticalTo(RectTransform target, float smoothTime) =>
        Animate(ScrollRectUtility.GetTargetVerticalNormalizedPosition(m_ScrollRect, target), smoothTime);

    /// <inheritdoc cref="ScrollRectUtility.GetTargetVerticalNormalizedPosition(UIScrollView, RectTransform, float, float)"/>
    public void AnimateVerticalTo(RectTransform target, float smoothTime, float viewportNormalizedPosition, float targetPivot) =>
        Animate(ScrollRectUtility.GetTargetVerticalNormalizedPosition(m_ScrollRect, target, viewportNormalizedPosition, targetPivot),
            smoothTime);

    /// <summary>Scrolls to the element without an animation.</summary>
    public void VerticalTo(RectTransform target)
    {
        Stop();
        m_ScrollRect.VerticalPosition = ScrollRectUtility.GetTargetVerticalNormalizedPosition(m_ScrollRect, target);
    }

    /// <summary>Scrolls only as far as needed to show the element.</summary>
    public void AnimateVerticalToPreferred(RectTransform target, Vector2 pad, float smoothTime) =>
        Animate(ScrollRectUtility.GetTargetPreferredVerticalNormalizedPosition(m_ScrollRect, target, pad), smoothTime);

    public void Stop()
    {
        m_AnimationRoutine?.Cancel();
        m_AnimationRoutine = null;
    }

    public void OnDrag(PointerEvent pointer) => Stop();

    protected override void OnCreated() => m_ScrollRect = Get<UIScrollView>()!;

    protected override void OnDisabled() => Stop();

    private void Animate(float goal, float smoothTime)
    {
        Stop();
        m_AnimationRoutine = new CancellationTokenSource();
        CoAnimateVerticalTo(goal, smoothTime, m_AnimationRoutine.Token).Forget();
    }

    private async Task CoAnimateVerticalTo(float normalizedPosition, float smoothTime, CancellationToken token)
    {
        float way = m_ScrollRect.VerticalPosition - normalizedPosition, left = 1, speed = 0;
        while (left > Arrived && MathF.Abs(way * left) > Close)
        {
            left = Motion.SmoothDamp(left, 0, ref speed, smoothTime, Time.Delta);
            m_ScrollRect.VerticalPosition = normalizedPosition + way * left;
            await Wait.NextFrame(token);
        }

        m_ScrollRect.VerticalPosition = normalizedPosition;
        m_AnimationRoutine = null;
    }
}
