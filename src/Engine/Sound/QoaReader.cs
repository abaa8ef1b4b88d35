using System.Buffers.Binary;

namespace Zentor.Engine;

/// <summary>
/// Decodes QOA, "the quite okay audio format", block by block. Each sample is guessed from the last four; the file holds
/// what the guess missed, three bits each, in slices of twenty that share a scale.
/// </summary>
internal sealed class QoaReader : SampleReader
{
    private const int SliceLength = 20, BlockLength = 256 * SliceLength, LargestBlock = 8 + 2 * (16 + 256 * 8), FileHead = 8;

    private static readonly int[] _steps = MakeSteps();

    private readonly short[] _block = new short[BlockLength * 2];
    private readonly int[] _history = new int[4], _weights = new int[4];
    private readonly byte[] _packed = new byte[LargestBlock];
    private SoundClip? _clip;
    private int _next;
    private int _decoded;
    private int _taken;

    public override void Open(SoundClip clip)
    {
        _clip = clip;
        _next = FileHead;
        Position = _taken = _decoded = 0;
        Length = Math.Max(0, BinaryPrimitives.ReadInt32BigEndian(Packed(4, 4)));
    }

    public override int Read(Span<short> stereo)
    {
        int count = 0;
        while (count < stereo.Length / 2)
        {
            if (_taken == _decoded && !Decode())
                break;
            int part = Math.Min(stereo.Length / 2 - count, _decoded - _taken);
            _block.AsSpan(_taken * 2, part * 2).CopyTo(stereo[(count * 2)..]);
            _taken += part;
            count += part;
        }

        Position += count;
        return count;
    }

    public override void Seek(int frame)
    {
        frame = Math.Clamp(frame, 0, Length);
        // All blocks but the last are of one size.
        int block = frame / BlockLength;
        int size = BinaryPrimitives.ReadUInt16BigEndian(Packed(FileHead + 6, 2));
        _next = FileHead + block * size;
        _taken = _decoded = 0;
        Position = frame;
        if (Decode())
            _taken = Math.Min(frame - block * BlockLength, _decoded);
    }

    /// <summary>False at the end, and for a file that breaks off or lies about its sizes.</summary>
    private bool Decode()
    {
        _taken = _decoded = 0;
        ReadOnlySpan<byte> head = Packed(_next, LargestBlock);
        int channels = head[0], length = BinaryPrimitives.ReadUInt16BigEndian(head[4..]),
            size = BinaryPrimitives.ReadUInt16BigEndian(head[6..]);
        int slices = (length + SliceLength - 1) / SliceLength;
        if (channels is < 1 or > 2 || length is < 1 or > BlockLength
            || size != 8 + channels * (16 + 8 * slices) || _next + size > _clip!.Length)
        {
            return false;
        }

        for (int channel = 0; channel < channels; channel++)
        {
            ReadOnlySpan<byte> state = head[(8 + 16 * channel)..];
            for (int i = 0; i < 4; i++)
            {
                _history[i] = BinaryPrimitives.ReadInt16BigEndian(state[(2 * i)..]);
                _weights[i] = BinaryPrimitives.ReadInt16BigEndian(state[(8 + 2 * i)..]);
            }

            for (int slice = 0; slice < slices; slice++)
            {
                ulong bits = BinaryPrimitives.ReadUInt64BigEndian(head[(8 + 16 * channels + 8 * (slice * channels + channel))..]);
                DecodeSlice(bits, slice * SliceLength, Math.Min(SliceLength, length - slice * SliceLength), channel);
            }
        }

        if (channels == 1)
            for (int i = 0; i < length; i++)
                _block[i * 2 + 1] = _block[i * 2];
        _decoded = length;
        _next += size;
        return true;
    }

    /// <summary>The file's bytes from a given one on; zeros follow its end, and stand for what can't be read any more.</summary>
    private ReadOnlySpan<byte> Packed(int from, int count)
    {
        Span<byte> bytes = _packed.AsSpan(0, count);
        bytes.Clear();
        try
        {
            if (from < _clip!.Length)
                _clip.Parts(from, bytes[..Math.Min(count, _clip.Length - from)]);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or ObjectDisposedException)
        {
            bytes.Clear(); // its bundle was closed or damaged: the music ends
        }

        return bytes;
    }

    private void DecodeSlice(ulong bits, int from, int count, int channel)
    {
        int scale = (int)(bits >> 60) * 8;
        for (int i = 0; i < count; i++)
        {
            int guess = 0;
            for (int j = 0; j < 4; j++)
                guess += _weights[j] * _history[j];
            int step = _steps[scale + (int)(bits >> 57 - 3 * i & 7)];
            int sample = Math.Clamp((guess >> 13) + step, short.MinValue, short.MaxValue);
            int lesson = step >> 4;
            for (int j = 0; j < 4; j++)
                _weights[j] += _history[j] < 0 ? -lesson : lesson;
            (_history[0], _history[1], _history[2], _history[3]) = (_history[1], _history[2], _history[3], sample);
            _block[(from + i) * 2 + channel] = (short)sample;
        }
    }

    private static int[] MakeSteps()
    {
        int[] scales = [1, 7, 21, 45, 84, 138, 211, 304, 421, 562, 731, 928, 1157, 1419, 1715, 2048];
        double[] levels = [0.75, -0.75, 2.5, -2.5, 4.5, -4.5, 7, -7];
        return [.. scales.SelectMany(scale => levels.Select(level => (int)Math.Round(scale * level, MidpointRounding.AwayFromZero)))];
    }
}
