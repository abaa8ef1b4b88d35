namespace Zentor.Engine;

/// <summary>Catches the pointer and draws nothing.</summary>
public sealed class NullGraphic : UIGraphic
{
    protected internal override void Draw(UiPainter painter) { }
}
