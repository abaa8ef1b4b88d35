using Raylib_cs;

namespace Zentor.Engine.Raylib;

/// <summary>The graphics card's copy of a texture.</summary>
internal sealed unsafe class DeviceTexture : IDisposable
{
    private readonly int _width, _height, _window = RaylibGraphics.WindowNumber;
    private int _version;

    private DeviceTexture(Texture texture)
    {
        (_width, _height) = (texture.Width, texture.Height);
        fixed (byte* pixels = texture.Pixels)
            Id = Rlgl.LoadTexture(pixels, _width, _height, PixelFormat.UncompressedR8G8B8A8, 1);
        int wrap = texture.Repeats ? Rlgl.TEXTURE_WRAP_REPEAT : Rlgl.TEXTURE_WRAP_CLAMP;
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_WRAP_S, wrap);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_WRAP_T, wrap);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Shrink(texture);
        _version = texture.Version;
        texture.TakeChangedRows();
    }

    public uint Id { get; private set; }

    /// <summary>The up-to-date copy of a texture; the device's white pixel stands in for one without pixels.</summary>
    public static uint Of(Texture? texture)
    {
        if (texture == null)
            return Rlgl.GetTextureIdDefault();
        if (texture.Handle is DeviceTarget target)
            return target.Picture;
        if (texture.Handle is DeviceTexture old && old._window != RaylibGraphics.WindowNumber)
            texture.Handle = null;
        if (texture.Pixels == null && texture.Handle == null)
            return Rlgl.GetTextureIdDefault();
        var copy = (DeviceTexture)(texture.Handle ??= new DeviceTexture(texture));
        if (copy._version != texture.Version && texture.Pixels != null)
            copy.Update(texture);
        return copy.Id;
    }

    public void Dispose()
    {
        if (Id != 0 && RaylibGraphics.IsOpen && _window == RaylibGraphics.WindowNumber)
            Rlgl.UnloadTexture(Id);
        Id = 0;
    }

    private void Update(Texture texture)
    {
        _version = texture.Version;
        (int from, int to) = texture.TakeChangedRows();
        if (to <= from)
            return;
        fixed (byte* pixels = texture.Pixels.AsSpan(from * _width * 4))
            Rlgl.UpdateTexture(Id, 0, from, _width, to - from, PixelFormat.UncompressedR8G8B8A8, pixels);
        Shrink(texture);
    }

    /// <summary>Smaller copies, each half as large as the one before, so that thin lines stay whole in small windows.</summary>
    private void Shrink(Texture texture)
    {
        if (!texture.Shrinks)
            return;
        int levels = 1;
        Rlgl.GenTextureMipmaps(Id, _width, _height, PixelFormat.UncompressedR8G8B8A8, &levels);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_MIP_LINEAR);
    }
}
