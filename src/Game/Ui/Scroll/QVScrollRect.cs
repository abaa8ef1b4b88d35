using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A scroll view with events for the positions at which a drag begins and ends.</summary>
public sealed class QVScrollRect : UIScrollView
{
    [FromTemplate]
    public TemplateEvent<Vector2> onBeginDrag { get; } = new();

    [FromTemplate]
    public TemplateEvent<Vector2> onEndDrag { get; } = new();

    public override void OnBeginDrag(PointerEvent pointer)
    {
        base.OnBeginDrag(pointer);
        onBeginDrag.Raise(pointer.Position);
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        base.OnEndDrag(pointer);
        onEndDrag.Raise(pointer.Position);
    }
}
