using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Raises events for a long press: when it has lasted long enough, when the finger moves, and when it is lifted.</summary>
public sealed class LongPressBehaviour : Component, IPointerDown, IPointerUp, IDrag
{
    /// <summary>Raised with the position of the press when it has lasted long enough.</summary>
    [FromTemplate] private readonly TemplateEvent<Vector2> _onTriggerAction = new();

    [FromTemplate] private readonly TemplateEvent<Vector2> _onMoveAction = new();

    /// <summary>Raised when the finger is lifted after a long press.</summary>
    [FromTemplate] private readonly TemplateEvent _onCancelAction = new();

    private Tween? _timer;
    private Vector2 _position;

    /// <summary>Length of a long press, in seconds of game time.</summary>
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
