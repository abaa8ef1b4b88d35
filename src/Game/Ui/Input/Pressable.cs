using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Base of elements that answer to a tap and to a long press. The time is real time, so it works in a paused game, too.</summary>
public abstract class Pressable : Component, IPointerClick, IPointerDown, IPointerUp
{
    private Tween? _timer;
    private bool _invokeOnClick = true;

    protected virtual float LongPressSeconds => 0.45f;

    /// <summary>True when the release after a long press counts as a tap, too.</summary>
    protected virtual bool ClicksAfterLongPress => true;

    public void OnPointerDown(PointerEvent pointer) => StartLongPressTimer();

    public void OnPointerUp(PointerEvent pointer) => StopLongPressTimer();

    public void OnPointerClick(PointerEvent pointer)
    {
        if (_invokeOnClick)
            InvokeClick();
        _invokeOnClick = true;
    }

    public void StartLongPressTimer()
    {
        StopLongPressTimer();
        _invokeOnClick = true;
        _timer = Tween.After(LongPressSeconds, InvokeLongPress, this).Unscaled();
    }

    public void StopLongPressTimer() => _timer?.Kill();

    public abstract void InvokeClick();

    public void InvokeLongPress()
    {
        StopLongPressTimer();
        _invokeOnClick = ClicksAfterLongPress;
        OnLongPress();
    }

    protected abstract void OnLongPress();

    protected override void OnDisabled() => StopLongPressTimer();
}
