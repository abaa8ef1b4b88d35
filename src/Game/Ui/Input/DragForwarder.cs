using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Raises events for the drags on its object, for other objects to handle.</summary>
public sealed class DragForwarder : Component, IBeginDrag, IDrag, IEndDrag
{
    [FromTemplate]
    public OrreryEventPointerEventData onBeginDarg { get; } = new();

    [FromTemplate]
    public OrreryEventPointerEventData onDrag { get; } = new();

    [FromTemplate]
    public OrreryEventPointerEventData onEndDrag { get; } = new();

    public void OnBeginDrag(PointerEvent pointer) => onBeginDarg.Raise(pointer);

    public void OnDrag(PointerEvent pointer) => onDrag.Raise(pointer);

    public void OnEndDrag(PointerEvent pointer) => onEndDrag.Raise(pointer);
}
