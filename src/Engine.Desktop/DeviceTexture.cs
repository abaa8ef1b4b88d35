using System.Numerics;

namespace Zentor.Engine.Desktop;

/// <summary>
/// The graphics card's copy of a texture. Where the processor draws, it lies in the game's own memory, and the largest of its
/// sizes are left out as long as the window is too small to show them.
/// </summary>
internal sealed unsafe class DeviceTexture : IDisposable
{
    /// <summary>
    /// Milliseconds after which a copy that no picture has used is freed, if its pixels can be read again. Long, because a player
    /// who returns to a window, or meets an enemy again, mustn't wait for the disk.
    /// </summary>
    private const long Patience = 300_000;

    /// <summary>
    /// The same for copies made by <see cref="Prepare"/> and not drawn yet: a battle shows its enemies one after the other.
    /// </summary>
    private const long PatienceBefore = 600_000;

    /// <summary>The same once the unused copies take more than <see cref="MostUnseen"/> bytes.</summary>
    private const long PatienceWithMany = 30_000;

    /// <summary>Bytes of unused copies that are kept for <see cref="Patience"/>. The last drawn are kept first.</summary>
    private const long MostUnseen = 12 << 20;

    /// <summary>
    /// Levels by which a copy may be too small before it is replaced: images grow and shrink a little all the time. It still has
    /// a pixel for each of the window's.
    /// </summary>
    private const float Blur = 0.75f;

    /// <summary>Bytes of a picture that can be read again within a frame. A larger one is read in the background.</summary>
    private const int Little = 1 << 20;

    private static readonly List<DeviceTexture> _all = [];
    private static readonly List<Texture> _missing = [];
    private static (uint Id, int Window) _white;

    private readonly int _width, _height, _window = DesktopGraphics.WindowNumber;
    private readonly WeakReference<Texture> _owner;
    private readonly int _largest;
    private Task? _reading;
    private long _seenAt, _awaitedUntil;
    private int _version;

    /// <param name="level">See <see cref="UiVertex"/>.</param>
    private DeviceTexture(Texture texture, float level)
    {
        _width = texture.Width;
        _height = texture.Height;
        _owner = new WeakReference<Texture>(texture);
        bool halves = texture.Shrinks && DesktopGraphics.IsSoftware;
        if (halves && texture.Source != null)
        {
            float natural = UiPainter.LevelOf(texture.Density / Engine.Graphics.Device!.PixelsPerUnit);
            _largest = Math.Min((int)(Math.Min(level, natural) + Blur / 2), BitOperations.Log2((uint)Math.Min(_width, _height)));
        }

        PixelBlock? read = texture.TakePixels() ?? (halves ? PixelBlock.CopyOf(texture.Pixels) : null);
        Id = Gl.NewTexture(wrap: texture.Repeats ? Gl.Repeat : Gl.Clamp);
        if (texture.Shrinks)
            Gl.TexParameteri(Gl.Texture2D, Gl.MinFilter, Gl.LinearInHalves);
        fixed (byte* pixels = read != null ? read.Bytes : texture.Pixels)
            if (halves)
                LoadWithHalves(pixels, _width, _height, _largest);
            else
                Gl.TexImage2D(Gl.Texture2D, 0, texture.IsInk ? Gl.R8 : Gl.Rgba8, _width,
                    _height, 0, texture.IsInk ? Gl.Red : Gl.Rgba, Gl.UnsignedByte, pixels);
        read?.DisposeLater();
        if (!halves)
            Shrink(texture);
        _version = texture.Version;
        texture.TakeChangedRows();
        _all.Add(this);
    }

    /// <param name="Largest">The level of its largest size.</param>
    public readonly record struct Shown(uint Id, int Largest = 0, bool IsInk = false);

    public uint Id { get; private set; }

    /// <summary>The up-to-date copy of a texture; the device's white pixel stands in for one without pixels.</summary>
    /// <param name="level">The least at which it is seen.</param>
    public static Shown Of(Texture? texture, float level)
    {
        if (texture == null)
            return White();
        if (texture.Handle is DeviceTarget target)
            return new Shown(target.Picture);
        if (texture.Handle is DeviceTexture old && (old._window != DesktopGraphics.WindowNumber || old.IsTooSmall(texture, level)))
        {
            old.Dispose();
            texture.Handle = null;
        }

        if (texture.Handle == null && (texture.IsDisposed || texture.Source == null && texture.Pixels == null))
            return White();
        var copy = (DeviceTexture)(texture.Handle ??= new DeviceTexture(texture, level));
        if (copy._version != texture.Version && texture.Pixels != null)
            copy.Update(texture);
        copy._seenAt = Environment.TickCount64;
        copy._awaitedUntil = 0;
        return new Shown(copy.Id, copy._largest, texture.IsInk);
    }

    /// <summary>Makes the copy now, for a picture that is still to come.</summary>
    public static void Prepare(Texture texture)
    {
        Of(texture, float.MaxValue);
        if (texture.Handle is DeviceTexture copy)
            copy._awaitedUntil = Environment.TickCount64 + PatienceBefore;
    }

    /// <summary>Before a frame is drawn: reads the textures it needs from the disk, on all processors at once.</summary>
    public static void ReadAhead(ReadOnlySpan<UiBatch> batches)
    {
        foreach (ref readonly UiBatch batch in batches)
            if (batch is { Clip: not { IsEmpty: true }, Texture: { Handle: null, IsForgotten: true, IsDisposed: false } texture }
                && !_missing.Contains(texture))
            {
                _missing.Add(texture);
            }

        if (_missing.Count > 1)
            Parallel.ForEach(_missing, static texture => texture.ReadAhead());
        _missing.Clear();
    }

    /// <summary>
    /// After a frame: frees one copy that hasn't been drawn for long. Only one,
    /// since the system takes its time over memory that it gets back.
    /// </summary>
    /// <returns>Whether there may be more to free.</returns>
    public static bool FreeUnseen()
    {
        long now = Environment.TickCount64, unseen = 0;
        _all.Sort(static (one, other) => other._seenAt.CompareTo(one._seenAt)); // the last seen come first
        foreach (DeviceTexture copy in _all)
        {
            long wait = now - copy._seenAt;
            if (copy._awaitedUntil > now || wait < PatienceWithMany
                || !copy._owner.TryGetTarget(out Texture? texture) || texture.Source == null)
            {
                continue;
            }

            unseen += copy.Size;
            if (wait < Patience && unseen < MostUnseen)
                continue;
            texture.Handle = null;
            copy.Dispose();
            return true;
        }

        return false;
    }

    public void Dispose()
    {
        if (Id != 0 && DesktopGraphics.IsOpen && _window == DesktopGraphics.WindowNumber)
            Gl.Free(Gl.DeleteTextures, Id);
        Id = 0;
        _all.Remove(this);
    }

    private static Shown White()
    {
        if (_white.Window != DesktopGraphics.WindowNumber)
        {
            uint pixel = uint.MaxValue;
            _white = (Gl.NewTexture(), DesktopGraphics.WindowNumber);
            Gl.TexImage2D(Gl.Texture2D, 0, Gl.Rgba8, 1, 1, 0, Gl.Rgba, Gl.UnsignedByte, &pixel);
        }

        return new Shown(_white.Id);
    }

    /// <summary>In bytes, with the smaller copies.</summary>
    private int Size => (_width >> _largest) * (_height >> _largest) * 4 * 4 / 3;

    /// <summary>
    /// Whether the copy should be replaced by a larger one now. A large picture
    /// is read in the background first and shown small until then.
    /// </summary>
    private bool IsTooSmall(Texture texture, float level)
    {
        if (level >= _largest - Blur)
            return false;
        if (!texture.IsForgotten || _width * _height * 4 <= Little)
            return true;
        if (_reading is not { IsCompleted: false })
            _reading = Task.Run(texture.ReadAhead);
        return false;
    }

    /// <summary>
    /// Makes the smaller copies (mipmaps) itself, since software OpenGL takes ten times as long over them. Storage for all levels
    /// is reserved before the first pixel, or it would be reserved twice. Each level overwrites the pixels of the one before: new
    /// memory would cost more than the halving.
    /// </summary>
    /// <param name="largest">The first level that is loaded; larger ones are left out.</param>
    private static void LoadWithHalves(byte* pixels, int width, int height, int largest)
    {
        uint* all = (uint*)pixels;
        for (int level = 0; ; level++)
        {
            if (level == largest)
                Gl.TexStorage2D(Gl.Texture2D, BitOperations.Log2((uint)Math.Max(width, height)) + 1, Gl.Rgba8, width, height);
            if (level >= largest)
                Gl.TexSubImage2D(Gl.Texture2D, level - largest, 0, 0, width, height, Gl.Rgba, Gl.UnsignedByte, all);
            if (width == 1 && height == 1)
                break;
            int halfWidth = Math.Max(width / 2, 1), halfHeight = Math.Max(height / 2, 1);
            for (int y = 0; y < halfHeight; y++)
                Halve(all + y * 2 * width, height > 1 ? width : 0, width > 1 ? 1 : 0, all + y * halfWidth, halfWidth);
            width = halfWidth;
            height = halfHeight;
        }
    }

    /// <summary>
    /// Writes the mean of each four pixels over pixels that have been read already. Two colour channels are summed up at once.
    /// </summary>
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
        Gl.BindTexture(Gl.Texture2D, Id);
        fixed (byte* pixels = texture.Pixels.AsSpan(from * _width * (texture.IsInk ? 1 : 4)))
            Gl.TexSubImage2D(Gl.Texture2D, 0, 0, from, _width, to - from, texture.IsInk ? Gl.Red : Gl.Rgba, Gl.UnsignedByte, pixels);
        Shrink(texture);
    }

    /// <summary>Smaller copies, each half as large as the one before, so that thin lines stay whole in small windows.</summary>
    private void Shrink(Texture texture)
    {
        if (texture.Shrinks)
            Gl.GenerateMipmap(Gl.Texture2D);
    }
}
