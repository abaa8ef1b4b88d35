using System.Runtime.InteropServices;
using Raylib_cs;

namespace Zentor.Engine.Raylib;

/// <summary>The graphics card's copy of a texture.</summary>
internal sealed unsafe class DeviceTexture : IDisposable
{
    private const long MuchForgotten = 48 << 20;

    private static long _forgotten;

    private readonly int _width, _height, _window = RaylibGraphics.WindowNumber;
    private int _version;

    private DeviceTexture(Texture texture)
    {
        (_width, _height) = (texture.Width, texture.Height);
        bool halves = texture.Shrinks && DisplayCheck.IsSoftware();
        fixed (byte* pixels = texture.Pixels)
            Id = halves ? LoadWithHalves(pixels, _width, _height) : Rlgl.LoadTexture(pixels, _width, _height, PixelFormat.UncompressedR8G8B8A8, 1);
        int wrap = texture.Repeats ? Rlgl.TEXTURE_WRAP_REPEAT : Rlgl.TEXTURE_WRAP_CLAMP;
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_WRAP_S, wrap);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_WRAP_T, wrap);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MIN_FILTER, halves ? Rlgl.TEXTURE_FILTER_MIP_LINEAR : Rlgl.TEXTURE_FILTER_LINEAR);
        if (!halves)
            Shrink(texture);
        _version = texture.Version;
        texture.TakeChangedRows();
        if (texture.ForgetPixels())
            Tidy((long)_width * _height * 4);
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
        if (texture.Handle == null && texture.Pixels == null)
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

    /// <summary>The runtime would let large arrays lie for minutes. It clears them away beside the game's own work.</summary>
    private static void Tidy(long bytes)
    {
        if ((_forgotten += bytes) < MuchForgotten)
            return;
        _forgotten = 0;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    /// <summary>Makes the smaller copies itself: software drawing would take ten times as long over them.</summary>
    private static uint LoadWithHalves(byte* pixels, int width, int height)
    {
        long size = (long)width * height * 4;
        uint* all = (uint*)NativeMemory.Alloc((nuint)size * 2); // together the smaller ones are never larger than the first
        try
        {
            Buffer.MemoryCopy(pixels, all, size, size);
            uint* from = all;
            int levels = 1;
            for ((int w, int h) = (width, height); w > 1 || h > 1; levels++)
            {
                uint* to = from + w * h;
                (int halfWidth, int halfHeight) = (Math.Max(w / 2, 1), Math.Max(h / 2, 1));
                for (int y = 0; y < halfHeight; y++)
                    Halve(from + y * 2 * w, h > 1 ? w : 0, w > 1 ? 1 : 0, to + y * halfWidth, halfWidth);
                from = to;
                (w, h) = (halfWidth, halfHeight);
            }

            return Rlgl.LoadTexture(all, width, height, PixelFormat.UncompressedR8G8B8A8, levels);
        }
        finally
        {
            NativeMemory.Free(all);
        }
    }

    /// <summary>Each pixel is the mean of four; two of its bytes are summed up at once.</summary>
    private static void Halve(uint* from, int below, int beside, uint* to, int count)
    {
        const uint Half = 0x00FF00FF, Rounding = 0x00020002;
        for (int x = 0; x < count; x++, from += 2)
        {
            uint a = from[0], b = from[beside], c = from[below], d = from[below + beside];
            uint even = (a & Half) + (b & Half) + (c & Half) + (d & Half) + Rounding;
            uint odd = (a >> 8 & Half) + (b >> 8 & Half) + (c >> 8 & Half) + (d >> 8 & Half) + Rounding;
            to[x] = even >> 2 & Half | (odd >> 2 & Half) << 8;
        }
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
