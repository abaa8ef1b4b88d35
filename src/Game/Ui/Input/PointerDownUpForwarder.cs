using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Raises events for presses and releases on its object, for other objects to handle.</summary>
public sealed class PointerDownUpForwarder : Component, IPointerDown, IPointerUp
{
    [FromTemplate]
    public OrreryEventPointerEventData onPointerUp { get; } = new();

    [FromTemplate]
    public OrreryEventPointerEventData onPointerDown { get; } = new();

    public void OnPointerDown(PointerEvent pointer) => onPointerDown.Raise(pointer);

    public void OnPointerUp(PointerEvent pointer) => onPointerUp.Raise(pointer);
}
