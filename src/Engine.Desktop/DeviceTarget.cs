namespace Zentor.Engine.Desktop;

/// <summary>The graphics card's buffers of a render target: colours and depth.</summary>
internal sealed unsafe class DeviceTarget : IDisposable
{
    private readonly int _window = DesktopGraphics.WindowNumber;
    private readonly uint _frame, _depth;
    private bool _gone;

    private DeviceTarget(int width, int height)
    {
        Picture = Gl.NewTexture();
        Gl.TexImage2D(Gl.Texture2D, 0, Gl.Rgba8, width, height, 0, Gl.Rgba, Gl.UnsignedByte, null);
        _depth = Gl.New(Gl.GenRenderbuffers);
        Gl.BindRenderbuffer(Gl.Renderbuffer, _depth);
        Gl.RenderbufferStorage(Gl.Renderbuffer, Gl.Depth24, width, height);
        _frame = Gl.New(Gl.GenFramebuffers);
        Gl.BindFramebuffer(Gl.Framebuffer, _frame);
        Gl.FramebufferTexture2D(Gl.Framebuffer, Gl.Colour0, Gl.Texture2D, Picture, 0);
        Gl.FramebufferRenderbuffer(Gl.Framebuffer, Gl.Depth, Gl.Renderbuffer, _depth);
        Gl.BindFramebuffer(Gl.Framebuffer, 0);
    }

    public uint Picture { get; }

    public static DeviceTarget Of(RenderTarget target) =>
        (DeviceTarget)(target.Handle ??= new DeviceTarget(target.Width, target.Height));

    public void Use() => Gl.BindFramebuffer(Gl.Framebuffer, _frame);

    public void Dispose()
    {
        if (_gone || !DesktopGraphics.IsOpen || _window != DesktopGraphics.WindowNumber)
            return;
        _gone = true;
        Gl.Free(Gl.DeleteFramebuffers, _frame);
        Gl.Free(Gl.DeleteRenderbuffers, _depth);
        Gl.Free(Gl.DeleteTextures, Picture);
    }
}
