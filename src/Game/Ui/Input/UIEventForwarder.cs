using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Tutorial;

namespace Zentor.Game.Ui;

/// <summary>
/// Covers an element that a guide asks the player to use. It passes on the one kind of input that the guide waits for and swallows the
/// rest. A click that the callback refuses is kept for a second.
/// </summary>
public sealed class UIEventForwarder : Component, IPointerClick, IPointerDown, IPointerUp, IDrag
{
    private const double KeptSeconds = 1;

    [FromTemplate] private readonly UIGraphic _image = null!;

    private PointerEvent? _kept;
    private double _keptUntil;
    private ClickableMask.InputType _waitingInput;
    private Func<bool>? _cb;
    private SceneObject? _go;

    public void SetTarget(ClickableMask.InputType type, SceneObject? go)
    {
        _waitingInput = type;
        _go = go;
    }

    /// <param name="cb">Called before the input is passed on. False refuses it.</param>
    public void OnInit(Func<bool>? cb) => _cb = cb;

    public void SetControlEnabled(bool isEnabled) => _image.Touch = isEnabled;

    public void SetDisplay(Vector2 position, Vector2 size)
    {
        Rect.AnchoredPosition = position;
        Rect.SizeDelta = size;
    }

    public void OnPointerClick(PointerEvent pointer) => Forward(ClickableMask.InputType.Click, pointer, Pointers.HandClick);

    public void OnPointerDown(PointerEvent pointer) => Forward(ClickableMask.InputType.Down, pointer, Pointers.HandDown);

    public void OnPointerUp(PointerEvent pointer) => Forward(ClickableMask.InputType.Up, pointer, Pointers.HandUp);

    public void OnDrag(PointerEvent pointer) => Forward(ClickableMask.InputType.Drag, pointer, Pointers.HandDrag);

    /// <summary>Passes on a click that was refused within the last second.</summary>
    internal bool TryKept()
    {
        if (_kept is not { } pointer)
            return false;
        _kept = null;
        if (Time.RealNow >= _keptUntil)
            return false;
        double until = _keptUntil;
        OnPointerClick(pointer);
        _keptUntil = until;
        return _kept == null;
    }

    private void Forward(ClickableMask.InputType kind, PointerEvent pointer, Func<SceneObject?, PointerEvent, bool> hand)
    {
        if (_waitingInput != kind)
            return;
        SceneObject? target = _go; // read first: the callback may set the next target
        if (_cb?.Invoke() != false)
        {
            hand(target.OrNone(), pointer);
        }
        else if (kind == ClickableMask.InputType.Click)
        {
            _kept = pointer;
            _keptUntil = Time.RealNow + KeptSeconds;
        }
    }
}
