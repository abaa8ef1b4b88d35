/*
 * Tracks the fingers on its object and raises template events for presses, clicks, drags, wheel
 * turns and zooms. Presses, drag begins and moves store a finger's latest event in the touch list,
 * and a release removes it. While two or more fingers are down, each move measures the first two
 * and raises the difference from the measurement before as a zoom. The wheel raises the same zoom
 * event without using the list.
 */
using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// Turns touches into drags with one finger, and zooms with two fingers or the wheel. In a zoom's event <see cref="PointerEvent.Scroll"/>
/// holds the change of distance (x) and angle (y).
/// </summary>
public sealed partial class InputGesture : Component, IPointerDown, IPointerUp, IPointerClick, IBeginDrag, IDrag, IEndDrag, IScroll
{
    /// <summary>True to raise drag events also while two fingers are down.</summary>
    [FromTemplate] private readonly bool _dragWhenZooming = false;

    [FromTemplate] private readonly float _scrollDistanceFactor = 100;
    [FromTemplate] private readonly float _scrollAngleFactor = 30;

    [FromTemplate] private readonly OrreryEventPointerEventData _onPointerDown = new();
    [FromTemplate] private readonly OrreryEventPointerEventData _onPointerUp = new();
    [FromTemplate] private readonly OrreryEventPointerEventData _onPointerClick = new();
    [FromTemplate] private readonly OrreryEventPointerEventData _onDragBegin = new();
    [FromTemplate] private readonly OrreryEventPointerEventData _onDrag = new();
    [FromTemplate] private readonly OrreryEventPointerEventData _onDragEnd = new();
    [FromTemplate] private readonly OrreryEventPointerEventData _onZoom = new();
    [FromTemplate] private readonly OrreryEventPointerEventData _onScroll = new();

    private readonly TouchControl _touchControl = new();
    /// <summary>
    /// Distance and angle in degrees at the last measurement; null while no zoom has begun.
    /// </summary>
    private (float Distance, float Angle)? _last;

    public void OnPointerDown(PointerEvent pointer)
    {
        _touchControl.Add(pointer);
        _onPointerDown.Raise(pointer);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        _touchControl.Remove(pointer);
        _onPointerUp.Raise(pointer);
        if (_touchControl.Count < 2)
            _last = null; // the next two fingers start a new zoom
    }

    public void OnPointerClick(PointerEvent pointer) => _onPointerClick.Raise(pointer);

    public void OnBeginDrag(PointerEvent pointer)
    {
        _touchControl.Update(pointer);
        _onDragBegin.Raise(pointer);
    }

    public void OnDrag(PointerEvent pointer)
    {
        // Comes before the counts below, because it can add a finger that wasn't listed.
        _touchControl.Update(pointer);
        if (_touchControl.Count < 2 || _dragWhenZooming)
            _onDrag.Raise(pointer);
        if (_touchControl.Count > 1)
            ZoomTo(_touchControl[0], _touchControl[1]);
    }

    public void OnEndDrag(PointerEvent pointer) => _onDragEnd.Raise(pointer);

    public void OnScroll(PointerEvent pointer)
    {
        _onScroll.Raise(pointer);
        // With the default factors, a Scroll of (0, 1) gives a zoom of distance 100 and angle 0.
        RaiseZoom(pointer.Scroll.Y * _scrollDistanceFactor, pointer.Scroll.X * _scrollAngleFactor);
    }

    protected override void OnDisabled()
    {
        _touchControl.Clear(); // a disabled object doesn't get their releases
        _last = null;
    }

    private void ZoomTo(Vector2 a, Vector2 b)
    {
        float distance = Vector2.Distance(a, b);
        // Angle from 0 to 180 between the two positions taken as vectors from the origin: (100, 0)
        // and (0, 100) have cross product 10000 and dot product 0, which gives 90.
        float angle = MathF.Abs(MathF.Atan2(a.X * b.Y - a.Y * b.X, Vector2.Dot(a, b))) * 180 / MathF.PI;
        (float lastDistance, float lastAngle) = _last ?? (distance, angle);
        _last = (distance, angle);
        // The first measurement of a zoom is compared with itself, so it raises nothing and only
        // sets the start.
        if (distance != lastDistance || angle != lastAngle)
            RaiseZoom(distance - lastDistance, angle - lastAngle);
    }

    /// <summary>
    /// The event carries only Scroll, so handlers get no finger id or position from it.
    /// </summary>
    private void RaiseZoom(float distance, float angle) => _onZoom.Raise(new PointerEvent { Scroll = new Vector2(distance, angle) });
}
