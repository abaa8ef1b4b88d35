namespace Zentor.Engine;

/// <summary>
/// Pixels, red first, top row first. The device keeps its own copy and makes it when the texture is first drawn or
/// prepared; without a device a texture is just its size.
/// </summary>
public class Texture(int width, int height, byte[]? pixels) : IDisposable
{
    public int Width { get; } = width;

    public int Height { get; } = height;

    public byte[]? Pixels { get; protected set; } = pixels;

    /// <summary>Rises when the pixels changed, so that the device takes them anew.</summary>
    public int Version { get; private set; }

    public bool IsDisposed { get; private set; }

    /// <summary>The device's own record of this texture.</summary>
    public object? Handle { get; set; }

    public void Touch() => Version++;

    public void Dispose()
    {
        IsDisposed = true;
        Pixels = null;
        (Handle as IDisposable)?.Dispose();
        Handle = null;
        GC.SuppressFinalize(this);
    }
}

/// <summary>A texture that a camera draws into.</summary>
public sealed class RenderTarget(int width, int height) : Texture(width, height, null);
