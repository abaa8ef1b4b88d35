using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A grid whose items are pages: a swipe or a turn of the wheel asks the window for the next one.</summary>
public abstract partial class ZTesselGridAdapter<TData, TCell>
{
    /// <summary>Screen units a second that make a short swipe turn the page.</summary>
    private const double FlickSpeed = 1200;

    private Action<int>? _pageChangedAction;
    private double _pointerTimer;
    private Vector2 _pointerBeginDrag;
    private bool _swiping;

    /// <summary>Where an item stands when it is in the middle, as a share of the view's width.</summary>
    public float MovingToCenterOffset => Rect.Width > 0 ? (Rect.Width - ItemSize.X) * 0.5f / Rect.Width : 0;

    /// <summary>The window is told 1, -1 or 0 pages after each swipe, and answers with <see cref="SmoothScroll"/>.</summary>
    public void SetPageChangedAction(Action<int>? action) => _pageChangedAction = action;

    /// <summary>Brings an item to the middle. Swipes wait until it is there.</summary>
    public void SmoothScroll(int index, float duration) => SmoothScrollTo(index, duration, MovingToCenterOffset, replace: true);

    public override void OnBeginDrag(PointerEvent pointer)
    {
        _swiping = _pageChangedAction == null || !IsSmoothScrolling;
        if (!_swiping)
            return;
        _pointerTimer = Time.RealNow;
        _pointerBeginDrag = Viewport!.ScreenToLocal(pointer.PressPosition); // a drag begins some units later
        base.OnBeginDrag(pointer);
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        base.OnEndDrag(pointer);
        if (!_swiping || _pageChangedAction == null)
            return;
        float way = _pointerBeginDrag.X - Viewport!.ScreenToLocal(pointer.Position).X, third = Viewport.Width / 3;
        double speed = way / (Time.RealNow - _pointerTimer);
        _pageChangedAction(speed > FlickSpeed || way > third ? 1 : speed < -FlickSpeed || way < -third ? -1 : 0);
    }

    public override void OnScroll(PointerEvent pointer)
    {
        if (_pageChangedAction == null)
            base.OnScroll(pointer);
        else if (!IsSmoothScrolling)
            _pageChangedAction(-MathF.Sign(pointer.Scroll.X + pointer.Scroll.Y));
    }
}
