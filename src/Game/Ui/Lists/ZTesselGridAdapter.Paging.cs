using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

// The part for grids whose items are pages: a swipe or the wheel asks the window for the next page.
public abstract partial class ZTesselGridAdapter<TData, TCell>
{
    /// <summary>Speed in screen units a second above which a short swipe turns the page.</summary>
    private const double FlickSpeed = 1200;

    private readonly WheelSteps _wheel = new();
    private Action<int>? _pageChangedAction;
    private double _pointerTimer;
    private Vector2 _pointerBeginDrag;
    private bool _swiping;

    /// <summary>Position of a centred item, as a share of the view's width.</summary>
    public float MovingToCenterOffset => Rect.Width > 0 ? (Rect.Width - ItemSize.X) * 0.5f / Rect.Width : 0;

    /// <summary>Called after each swipe with the pages to turn: 1, -1 or 0. The window then calls <see cref="SmoothScroll"/>.</summary>
    public void SetPageChangedAction(Action<int>? action) => _pageChangedAction = action;

    /// <summary>Scrolls an item to the middle. Swipes are ignored meanwhile.</summary>
    public void SmoothScroll(int index, float duration) => SmoothScrollTo(index, duration, MovingToCenterOffset, replace: true);

    public override void OnBeginDrag(PointerEvent pointer)
    {
        _swiping = _pageChangedAction == null || !IsSmoothScrolling;
        if (!_swiping)
            return;
        _pointerTimer = Time.RealNow;
        // The press, not this event: a drag begins only after some units.
        _pointerBeginDrag = Viewport!.ScreenToLocal(pointer.PressPosition);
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
        else if (!IsSmoothScrolling && _wheel.Take(pointer) is not 0 and var step)
            _pageChangedAction(step);
    }
}
