using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Tells when a finger has rested long enough, how it moves then, and when it goes.</summary>
public sealed class LongPressBehaviour : Component, IPointerDown, IPointerUp, IDrag
{
    private Tween? _timer;
    private Vector2 _position;

    /// <summary>Seconds of game time.</summary>
    [FromTemplate]
    public float LongPressTimer { get; set; } = 3;

    /// <summary>With the place of the press.</summary>
    [FromTemplate]
    public TemplateEvent<Vector2> Triggered { get; } = new();

    [FromTemplate]
    public TemplateEvent<Vector2> Moved { get; } = new();

    /// <summary>Released after it was triggered.</summary>
    [FromTemplate]
    public TemplateEvent Cancelled { get; } = new();

    public void SetOnClickAction(Action<Vector2> action) => Triggered.Add(action);

    public void SetLongPressTimer(float f) => LongPressTimer = f;

    public void OnPointerDown(PointerEvent pointer)
    {
        _position = pointer.Position;
        _timer?.Kill();
        _timer = Tween.After(LongPressTimer, () => Triggered.Raise(_position), this);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (_timer is { IsActive: true })
            _timer.Kill();
        else
            Cancelled.Raise();
    }

    public void OnDrag(PointerEvent pointer) => Moved.Raise(pointer.Position);

    protected override void OnDisabled() => _timer?.Kill();
}
