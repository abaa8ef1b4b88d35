namespace Zentor.Engine.Tests;

/// <summary>Lets everything be drawn, and shows nothing.</summary>
internal sealed class Paper : IGraphics
{
    public float PixelsPerUnit => 1;

    public void Prepare(object asset) { }

    public void Draw(IReadOnlyList<View> views, UiDrawing ui) { }

    public Texture Capture() => throw new NotSupportedException();
}
