using System.Numerics;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// Drags with one finger, and zooms with two fingers or the wheel. A zoom's <see cref="PointerEvent.Scroll"/> tells by how
/// much the distance (x) and the angle (y) changed.
/// </summary>
public sealed class InputGesture : Component, IPointerDown, IPointerUp, IPointerClick, IBeginDrag, IDrag, IEndDrag, IScroll
{
    /// <summary>Whether drags are told while two fingers are down.</summary>
    [FromTemplate] private readonly bool _dragWhenZooming = false;

    [FromTemplate] private readonly float _scrollDistanceFactor = 100;
    [FromTemplate] private readonly float _scrollAngleFactor = 30;

    private readonly List<PointerEvent> _touches = []; // in the order in which the fingers went down
    private (float Distance, float Angle)? _last;

    [FromTemplate]
    public OrreryEventPointerEventData PointerDown { get; } = new();

    [FromTemplate]
    public OrreryEventPointerEventData PointerUp { get; } = new();

    [FromTemplate]
    public OrreryEventPointerEventData PointerClick { get; } = new();

    [FromTemplate]
    public OrreryEventPointerEventData DragBegin { get; } = new();

    [FromTemplate]
    public OrreryEventPointerEventData Drag { get; } = new();

    [FromTemplate]
    public OrreryEventPointerEventData DragEnd { get; } = new();

    [FromTemplate]
    public OrreryEventPointerEventData Zoom { get; } = new();

    [FromTemplate]
    public OrreryEventPointerEventData Scroll { get; } = new();

    public void OnPointerDown(PointerEvent pointer)
    {
        if (_touches.RemoveAll(touch => touch.Id == pointer.Id) > 0)
            Log.Warning("[InputGesture] Adding Existing Touch, Auto Removed!");
        _touches.Add(pointer);
        PointerDown.Raise(pointer);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        _touches.RemoveAll(touch => touch.Id == pointer.Id);
        PointerUp.Raise(pointer);
        if (_touches.Count < 2)
            _last = null; // the next two fingers begin anew
    }

    public void OnPointerClick(PointerEvent pointer) => PointerClick.Raise(pointer);

    public void OnBeginDrag(PointerEvent pointer)
    {
        Update(pointer);
        DragBegin.Raise(pointer);
    }

    public void OnDrag(PointerEvent pointer)
    {
        Update(pointer);
        if (_touches.Count < 2 || _dragWhenZooming)
            Drag.Raise(pointer);
        if (_touches.Count > 1)
            ZoomTo(_touches[0].Position, _touches[1].Position);
    }

    public void OnEndDrag(PointerEvent pointer) => DragEnd.Raise(pointer);

    public void OnScroll(PointerEvent pointer)
    {
        Scroll.Raise(pointer);
        RaiseZoom(pointer.Scroll.Y * _scrollDistanceFactor, pointer.Scroll.X * _scrollAngleFactor);
    }

    protected override void OnDisabled()
    {
        _touches.Clear(); // their releases go elsewhere now
        _last = null;
    }

    private void Update(PointerEvent pointer)
    {
        int index = _touches.FindIndex(touch => touch.Id == pointer.Id);
        if (index >= 0)
        {
            _touches[index] = pointer;
            return;
        }

        _touches.Add(pointer);
        Log.Warning("[InputGesture] Updating Touch is not Existing, Auto Added!");
    }

    private void ZoomTo(Vector2 a, Vector2 b)
    {
        float distance = Vector2.Distance(a, b);
        float angle = MathF.Abs(MathF.Atan2(a.X * b.Y - a.Y * b.X, Vector2.Dot(a, b))) * 180 / MathF.PI;
        (float lastDistance, float lastAngle) = _last ?? (distance, angle);
        _last = (distance, angle);
        if (distance != lastDistance || angle != lastAngle)
            RaiseZoom(distance - lastDistance, angle - lastAngle);
    }

    private void RaiseZoom(float distance, float angle) => Zoom.Raise(new PointerEvent { Scroll = new Vector2(distance, angle) });
}
