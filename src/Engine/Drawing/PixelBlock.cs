using System.Runtime.InteropServices;

namespace Zentor.Engine;

/// <summary>
/// Pixels on their way from the disk to the device. They lie outside the runtime's memory, which would keep room for the
/// largest picture long after it was handed over. Whoever takes a block gives it back.
/// </summary>
public sealed unsafe class PixelBlock(int size) : IDisposable
{
    private void* _bytes = NativeMemory.Alloc((nuint)size);

    public Span<byte> Bytes => new(_bytes, _bytes == null ? 0 : size);

    ~PixelBlock() => Dispose();

    public void Dispose()
    {
        NativeMemory.Free(_bytes);
        _bytes = null;
        GC.SuppressFinalize(this);
    }
}
