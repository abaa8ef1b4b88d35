using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Tells when a finger has rested long enough, how it moves then, and when it goes.</summary>
public sealed class LongPressBehaviour : Component, IPointerDown, IPointerUp, IDrag
{
    /// <summary>With the place of the press.</summary>
    [FromTemplate] private readonly TemplateEvent<Vector2> _onTriggerAction = new();

    [FromTemplate] private readonly TemplateEvent<Vector2> _onMoveAction = new();

    /// <summary>Released after it was triggered.</summary>
    [FromTemplate] private readonly TemplateEvent _onCancelAction = new();

    private Tween? _timer;
    private Vector2 _position;

    /// <summary>Seconds of game time.</summary>
    [FromTemplate]
    public float LongPressTimer { get; set; } = 3;

    public void SetOnClickAction(Action<Vector2> action) => _onTriggerAction.Add(action);

    public void SetLongPressTimer(float f) => LongPressTimer = f;

    public void OnPointerDown(PointerEvent pointer)
    {
        _position = pointer.Position;
        _timer?.Kill();
        _timer = Tween.After(LongPressTimer, () => _onTriggerAction.Raise(_position), this);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (_timer is { IsActive: true })
            _timer.Kill();
        else
            _onCancelAction.Raise();
    }

    public void OnDrag(PointerEvent pointer) => _onMoveAction.Raise(pointer.Position);

    protected override void OnDisabled() => _timer?.Kill();
}
