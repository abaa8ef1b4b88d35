using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Zentor.Engine;

/// <summary>
/// Gives the samples of a clip one after the other, always in stereo. Each voice keeps its readers: a battle starts ten sounds a second.
/// </summary>
internal abstract class SampleReader
{
    public const int Rate = 44100;

    /// <summary>In frames: pairs of left and right.</summary>
    public int Length { get; protected set; }

    public int Position { get; protected set; }

    /// <summary>Starts anew with another clip.</summary>
    public abstract void Open(SoundClip clip);

    /// <summary>Fills the pairs; gives how many there were.</summary>
    public abstract int Read(Span<short> stereo);

    public abstract void Seek(int frame);
}

/// <summary>16 bits at 44.1 kHz, mono or stereo, read where it lies.</summary>
internal sealed class WavReader : SampleReader
{
    private byte[] _file = [];
    private int _start, _channels;

    public override void Open(SoundClip clip)
    {
        byte[] file = _file = clip.File;
        _channels = 1;
        Length = Position = 0;
        for (int at = 12; at + 8 <= file.Length;)
        {
            int size = BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(at + 4));
            if (size < 0)
                break;
            if (file.AsSpan(at).StartsWith("fmt "u8) && at + 12 <= file.Length)
                _channels = Math.Clamp((int)BinaryPrimitives.ReadInt16LittleEndian(file.AsSpan(at + 10)), 1, 2);
            if (file.AsSpan(at).StartsWith("data"u8))
            {
                _start = at + 8;
                Length = Math.Min(size, file.Length - _start) / (2 * _channels);
                return;
            }

            at += 8 + size + size % 2;
        }
    }

    public override void Seek(int frame) => Position = Math.Clamp(frame, 0, Length);

    public override int Read(Span<short> stereo)
    {
        int count = Math.Min(stereo.Length / 2, Length - Position);
        ReadOnlySpan<short> source = MemoryMarshal.Cast<byte, short>(
            _file.AsSpan(_start + Position * 2 * _channels, count * 2 * _channels));
        if (_channels == 2)
            source.CopyTo(stereo);
        else
            for (int i = 0; i < count; i++)
                stereo[i * 2] = stereo[i * 2 + 1] = source[i];
        Position += count;
        return count;
    }
}
