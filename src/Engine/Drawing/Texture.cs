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

    /// <summary>So many bytes of forgotten pixels are worth a clean-up: the runtime would let large arrays lie for minutes.</summary>
    private const long MuchForgotten = 16 << 20;

    private static readonly ConcurrentQueue<(long Since, WeakReference<Texture> Texture)> Waiting = new();
    private static long _forgotten;

    private byte[]? _pixels = pixels;
    private int _changedFrom = int.MaxValue;
    private int _changedTo;

    public int Width { get; } = width;

    public int Height { get; } = height;

    /// <summary>Read anew when they aren't here any more: see <see cref="Source"/>. What is damaged by then is a gap.</summary>
    public byte[]? Pixels
    {
        get
        {
            if (_pixels is { } here || IsDisposed || Source == null)
                return _pixels;
            here = _pixels = Source() ?? new byte[Width * Height * 4];
            Waiting.Enqueue((Environment.TickCount64, new WeakReference<Texture>(this)));
            return here;
        }
    }

    /// <summary>Whether <see cref="Pixels"/> would have to read them.</summary>
    public bool IsForgotten => _pixels == null && Source != null;

    /// <summary>Where the pixels can be read again: then they needn't lie here for long, nor beside the device's copy.</summary>
    public Func<byte[]?>? Source
    {
        get;
        init
        {
            field = value;
            if (value != null)
                Waiting.Enqueue((Environment.TickCount64, new WeakReference<Texture>(this)));
        }
    }

    /// <summary>One byte for each pixel: how much of it is inked. What draws it gives the colour.</summary>
    public bool IsInk { get; init; }

    /// <summary>Pixels for one unit of the screen where its sprites have their own size.</summary>
    public float Density { get; set; } = 1;

    /// <summary>The device makes smaller copies of it, for small windows. Not for glyphs, which are drawn at their own size.</summary>
    public bool Shrinks { get; init; }

    /// <summary>Beyond its edges it begins anew.</summary>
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

    /// <summary>For the device: the rows that changed since it last asked.</summary>
    public (int From, int To) TakeChangedRows()
    {
        (int, int) rows = (_changedFrom, _changedTo);
        (_changedFrom, _changedTo) = (int.MaxValue, 0);
        return rows;
    }

    /// <summary>For the device, which has made its copy: if the pixels can be read again, they go.</summary>
    public void ForgetPixels()
    {
        if (Source == null || _pixels is not { } pixels)
            return;
        _pixels = null;
        if (Interlocked.Add(ref _forgotten, pixels.Length) < MuchForgotten)
            return;
        _forgotten = 0;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false); // beside the game's own work
    }

    /// <summary>Each frame: pixels that nobody has drawn go.</summary>
    internal static void ForgetUnseen()
    {
        while (Waiting.TryPeek(out var first) && Environment.TickCount64 - first.Since > Patience && Waiting.TryDequeue(out first))
            if (first.Texture.TryGetTarget(out Texture? texture))
                texture.ForgetPixels();
    }

    ~Texture() => GameLoop.FreeLater(Handle);

    public void Dispose()
    {
        IsDisposed = true;
        _pixels = null;
        (Handle as IDisposable)?.Dispose();
        Handle = null;
        GC.SuppressFinalize(this);
    }
}

/// <summary>A texture that a camera draws into.</summary>
public sealed class RenderTarget(int width, int height) : Texture(width, height, null);
