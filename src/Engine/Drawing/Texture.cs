namespace Zentor.Engine;

/// <summary>
/// Pixels, red first, top row first, colours multiplied by their opacity. The device keeps its own copy and makes it when
/// the texture is first drawn or prepared; without a device a texture is just its size.
/// </summary>
public class Texture(int width, int height, byte[]? pixels) : IDisposable
{
    private byte[]? _pixels = pixels;
    private int _changedFrom = int.MaxValue;
    private int _changedTo;

    public int Width { get; } = width;

    public int Height { get; } = height;

    /// <summary>Read anew when the device has the only copy.</summary>
    public byte[]? Pixels => _pixels ??= IsDisposed ? null : Source?.Invoke();

    /// <summary>Where the pixels can be read again: then they needn't lie here beside the device's copy.</summary>
    public Func<byte[]?>? Source { get; init; }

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

    /// <summary>For the device, which has made its copy. False when they must stay.</summary>
    public bool ForgetPixels()
    {
        if (Source == null)
            return false;
        _pixels = null;
        return true;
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
