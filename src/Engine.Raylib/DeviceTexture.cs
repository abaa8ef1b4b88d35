using Raylib_cs;

namespace Zentor.Engine.Raylib;

/// <summary>The graphics card's copy of a texture. Its colours are multiplied by their opacity.</summary>
internal sealed unsafe class DeviceTexture : IDisposable
{
    private static byte[] _rows = [];

    private readonly int _width, _height, _window = RaylibGraphics.WindowNumber;
    private int _version;

    private DeviceTexture(Texture texture)
    {
        (_width, _height) = (texture.Width, texture.Height);
        fixed (byte* pixels = Multiplied(texture, 0, _height))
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
        fixed (byte* pixels = Multiplied(texture, from, to))
            Rlgl.UpdateTexture(Id, 0, from, _width, to - from, PixelFormat.UncompressedR8G8B8A8, pixels);
        Shrink(texture);
    }

    /// <summary>Smaller copies, so that a picture drawn at a third of its size doesn't flicker.</summary>
    private void Shrink(Texture texture)
    {
        if (!texture.Shrinks)
            return;
        int levels = 1;
        Rlgl.GenTextureMipmaps(Id, _width, _height, PixelFormat.UncompressedR8G8B8A8, &levels);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR_MIP_NEAREST);
    }

    private static byte[] Multiplied(Texture texture, int from, int to)
    {
        int stride = texture.Width * 4;
        ReadOnlySpan<byte> source = texture.Pixels.AsSpan(from * stride, (to - from) * stride);
        if (_rows.Length < source.Length)
            _rows = new byte[source.Length];
        for (int i = 0; i + 3 < source.Length; i += 4)
        {
            int alpha = source[i + 3];
            _rows[i] = (byte)((source[i] * alpha + 127) / 255);
            _rows[i + 1] = (byte)((source[i + 1] * alpha + 127) / 255);
            _rows[i + 2] = (byte)((source[i + 2] * alpha + 127) / 255);
            _rows[i + 3] = (byte)alpha;
        }

        return _rows;
    }
}
