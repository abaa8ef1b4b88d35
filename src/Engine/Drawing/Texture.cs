using System.Collections.Concurrent;

namespace Zentor.Engine;

/// <summary>
/// Pixels, red first, top row first, colours multiplied by their opacity. The device keeps its own copy and makes it when
/// the texture is first drawn or prepared; without a device a texture is just its size.
/// </summary>
public class Texture(int width, int height, byte[]? pixels) : IDisposable
{
    /// <summary>
    /// Milliseconds for which pixels that can be read again wait for the device. Pictures come with the templates that name
    /// them, and many a window is never opened.
    /// </summary>
    private const long Patience = 10_000;

    private static readonly ConcurrentQueue<(long Since, WeakReference<Texture> Texture)> _waiting = new();

    private byte[]? _pixels = pixels;
    private PixelBlock? _read;
    private int _changedFrom = int.MaxValue;
    private int _changedTo;

    public int Width { get; } = width;

    public int Height { get; } = height;

    /// <summary>For a picture with a <see cref="Source"/> each call reads them from the bundle.</summary>
    public byte[]? Pixels
    {
        get
        {
            if (!CanBeRead)
                return _pixels;
            using PixelBlock block = Read();
            return block.Bytes.ToArray();
        }
    }

    /// <summary>Reads the pixels again. With it they are freed once the device has its copy, or after a while.</summary>
    public Func<PixelBlock?>? Source { get; init; }

    /// <summary>Whether the device would have to wait for the disk.</summary>
    public bool IsForgotten => _read == null && CanBeRead;

    private bool CanBeRead => Source != null && !IsDisposed;

    /// <summary>One byte for each pixel: how opaque it is. The colour comes from the quad that draws it.</summary>
    public bool IsInk { get; init; }

    /// <summary>Pixels for one unit of the screen where its sprites have their own size.</summary>
    public float Density { get; set; } = 1;

    /// <summary>The device makes smaller copies of it, for small windows. Not for glyphs, which are drawn at their own size.</summary>
    public bool Shrinks { get; init; }

    /// <summary>Whether the texture repeats beyond its edges.</summary>
    public bool Repeats { get; init; }

    /// <summary>Rises when the pixels changed, so that the device takes them anew.</summary>
    public int Version { get; private set; }

    public bool IsDisposed { get; private set; }

    /// <summary>The device's own record of this texture.</summary>
    public object? Handle { get; set; }

    public void Touch() => Touch(0, Height);

    /// <summary>Says that only the rows from the first to before the second changed.</summary>
    public void Touch(int fromRow, int toRow)
    {
        _changedFrom = Math.Min(_changedFrom, fromRow);
        _changedTo = Math.Max(_changedTo, toRow);
        Version++;
    }

    /// <summary>The rows that changed since the last call, for the device.</summary>
    public (int From, int To) TakeChangedRows()
    {
        (int, int) rows = (_changedFrom, _changedTo);
        _changedFrom = int.MaxValue;
        _changedTo = 0;
        return rows;
    }

    /// <summary>
    /// Reads the pixels ahead, on any thread, so that the device needn't wait for the disk. They are kept for some seconds.
    /// </summary>
    public void ReadAhead()
    {
        if (IsForgotten)
            Keep(Read());
    }

    /// <summary>Keeps pixels that were read in the background until the device takes them.</summary>
    internal void Keep(PixelBlock pixels)
    {
        Interlocked.Exchange(ref _read, pixels)?.Dispose();
        _waiting.Enqueue((Environment.TickCount64, new WeakReference<Texture>(this)));
    }

    /// <summary>
    /// Gives the device the pixels to copy; the device disposes them. Null for a picture without a <see cref="Source"/>.
    /// </summary>
    public PixelBlock? TakePixels() => Interlocked.Exchange(ref _read, null) ?? (CanBeRead ? Read() : null);

    /// <summary>Each frame: frees pixels that were read ahead and not drawn for a while.</summary>
    internal static void ForgetUnseen()
    {
        while (_waiting.TryPeek(out var first) && Environment.TickCount64 - first.Since > Patience && _waiting.TryDequeue(out first))
            if (first.Texture.TryGetTarget(out Texture? texture))
                texture.Forget();
    }

    private void Forget() => Interlocked.Exchange(ref _read, null)?.DisposeLater();

    /// <summary>A picture that can't be read any more is transparent.</summary>
    private PixelBlock Read()
    {
        if (Source!() is { } pixels)
            return pixels;
        var gap = new PixelBlock(Width * Height * 4);
        gap.Bytes.Clear();
        return gap;
    }

    ~Texture() => GameLoop.FreeLater(Handle);

    public void Dispose()
    {
        IsDisposed = true;
        _pixels = null;
        Forget();
        (Handle as IDisposable)?.Dispose();
        Handle = null;
        GC.SuppressFinalize(this);
    }
}

/// <summary>A texture that a camera draws into.</summary>
public sealed class RenderTarget(int width, int height) : Texture(width, height, null);
