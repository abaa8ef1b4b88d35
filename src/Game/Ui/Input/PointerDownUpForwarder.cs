using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Lets others hear of the presses and releases on its object.</summary>
public sealed class PointerDownUpForwarder : Component, IPointerDown, IPointerUp
{
    [FromTemplate]
    public OrreryEventPointerEventData onPointerUp { get; } = new();

    [FromTemplate]
    public OrreryEventPointerEventData onPointerDown { get; } = new();

    public void OnPointerDown(PointerEvent pointer) => onPointerDown.Raise(pointer);

    public void OnPointerUp(PointerEvent pointer) => onPointerUp.Raise(pointer);
}
