using System.Runtime.InteropServices;

namespace Zentor.Engine;

/// <summary>
/// Pixels, compressed or not, on their way from the disk to the device. They lie outside the runtime's memory, which would keep
/// room for the largest picture long after it was copied. Dispose the block after use.
/// </summary>
public sealed unsafe class PixelBlock(int size) : IDisposable
{
    private void* _bytes = NativeMemory.Alloc((nuint)size);

    public Span<byte> Bytes => new(_bytes, _bytes == null ? 0 : size);

    /// <summary>A stream over the pixels, valid until the block is disposed.</summary>
    public Stream Open() => new UnmanagedMemoryStream((byte*)_bytes, size);

    public static PixelBlock CopyOf(ReadOnlySpan<byte> pixels)
    {
        var copy = new PixelBlock(pixels.Length);
        pixels.CopyTo(copy.Bytes);
        return copy;
    }

    ~PixelBlock() => Dispose();

    /// <summary>Disposes it in the background, since freeing large memory takes the system longer than a frame may wait.</summary>
    public void DisposeLater() => ThreadPool.UnsafeQueueUserWorkItem(static block => block.Dispose(), this, preferLocal: false);

    public void Dispose()
    {
        NativeMemory.Free(_bytes);
        _bytes = null;
        GC.SuppressFinalize(this);
    }
}
