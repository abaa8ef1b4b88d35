using Raylib_cs;

namespace Zentor.Engine.Desktop;

/// <summary>The graphics card's buffers of a render target: colours and depth.</summary>
internal sealed unsafe class DeviceTarget : IDisposable
{
    private readonly int _window = DesktopGraphics.WindowNumber;
    private readonly uint _frame, _depth;
    private bool _gone;

    private DeviceTarget(int width, int height)
    {
        _frame = Rlgl.LoadFramebuffer();
        Picture = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(Picture, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Picture, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        _depth = Rlgl.LoadTextureDepth(width, height, true);
        Rlgl.EnableFramebuffer(_frame);
        Rlgl.FramebufferAttach(_frame, Picture, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.FramebufferAttach(_frame, _depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        Rlgl.DisableFramebuffer();
    }

    public uint Picture { get; }

    public static DeviceTarget Of(RenderTarget target) =>
        (DeviceTarget)(target.Handle ??= new DeviceTarget(target.Width, target.Height));

    public void Use() => Rlgl.EnableFramebuffer(_frame);

    public void Dispose()
    {
        if (_gone || !DesktopGraphics.IsOpen || _window != DesktopGraphics.WindowNumber)
            return;
        _gone = true;
        Rlgl.UnloadTexture(Picture);
        Rlgl.UnloadFramebuffer(_frame); // frees the depth buffer, too
    }
}
