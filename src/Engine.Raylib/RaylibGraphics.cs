using System.Numerics;
using Raylib_cs;

namespace Zentor.Engine.Raylib;

/// <summary>Draws through OpenGL, straight to the window's pixels.</summary>
public sealed unsafe class RaylibGraphics : IGraphics
{
    private readonly UiRenderer _ui = new();
    private IReadOnlyList<View> _lastViews = [];
    private UiDrawing _lastUi = new();

    internal RaylibGraphics() => IsOpen = true;

    /// <summary>False once the window is gone and took everything along.</summary>
    internal static bool IsOpen { get; set; }

    public Fit Fit { get; private set; } = new(0, 0, 900, 1600);

    public float PixelsPerUnit => Fit.Scale;

    public void Prepare(object asset)
    {
        if (asset is RenderTarget target)
            DeviceTarget.Of(target);
        else if (asset is Texture texture)
            DeviceTexture.Of(texture);
    }

    public GlyphPicture? Rasterise(FontFace font, int character, float pixelSize) => GlyphRasteriser.Rasterise(font, character, pixelSize);

    public void Draw(IReadOnlyList<View> views, UiDrawing ui)
    {
        (_lastViews, _lastUi) = (views, ui);
        Render();
        Rl.SwapScreenBuffer();
    }

    /// <summary>Draws the last picture once more, since nobody knows what a screen's back holds after it was shown.</summary>
    public Texture Capture()
    {
        Render();
        (int width, int height) = (Rl.GetRenderWidth(), Rl.GetRenderHeight());
        byte* pixels = Rlgl.ReadScreenPixels(width, height);
        var copy = new ReadOnlySpan<byte>(pixels, width * height * 4).ToArray();
        Rl.MemFree(pixels);
        return new Texture(width, height, copy);
    }

    internal void Resize() => Fit = Fit.Into(Rl.GetRenderWidth(), Rl.GetRenderHeight());

    private void Render()
    {
        Rlgl.DisableScissorTest();
        Rlgl.ClearColor(5, 9, 16, 255);
        Rlgl.ClearScreenBuffers();
        Rlgl.Viewport(Fit.X, Fit.Y, Fit.Width, Fit.Height);
        _ui.Draw(_lastUi, Fit);
    }
}
