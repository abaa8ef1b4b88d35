using System.Numerics;
using Zentor.Engine;
using Zentor.Game.Tutorial;

namespace Zentor.Game.Ui;

/// <summary>
/// Lies over something that the player is to use: swallows all input but the kind that it waits for, and hands that on.
/// </summary>
public sealed class UIEventForwarder : Component, IPointerClick, IPointerDown, IPointerUp, IDrag
{
    [FromTemplate] private readonly UIGraphic _image = null!;

    private ClickableMask.InputType _waitingInput;
    private Func<bool>? _cb;
    private SceneObject? _go;

    public void SetTarget(ClickableMask.InputType type, SceneObject? go) => (_waitingInput, _go) = (type, go);

    /// <param name="cb">Runs before the target gets the input, and may refuse it.</param>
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

    private void Forward(ClickableMask.InputType kind, PointerEvent pointer, Func<SceneObject?, PointerEvent, bool> hand)
    {
        if (_waitingInput != kind)
            return;
        SceneObject? target = _go; // the callback may set the next one
        if (_cb?.Invoke() != false)
            hand(target.OrNone(), pointer);
    }
}
