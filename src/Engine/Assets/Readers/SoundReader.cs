using System.Buffers.Binary;
using System.Text;

namespace Zentor.Engine;

/// <summary>One byte that tells whether it loops, then the sound's file.</summary>
internal sealed class SoundReader : IAssetReader
{
    private const int Rate = 44100, WavHead = 44, QoaHead = 8;

    /// <summary>Bytes of the largest sound that is kept in memory; larger ones are read as they play.</summary>
    private const int LargestKept = 1 << 18;

    public string Kind => "sound";

    public Type Type => typeof(SoundClip);

    public object Read(AssetData data)
    {
        if (data.Size <= WavHead)
            throw new InvalidDataException("too short for a sound");
        if (data.Size > LargestKept && data.Parts is { } parts)
        {
            Span<byte> head = stackalloc byte[1 + QoaHead];
            parts(0, head);
            if (IsMusic(head[1..]))
                return new SoundClip(data.Name, data.Size - 1,
                    (from, bytes) => parts(from + 1, bytes), ".qoa", SecondsOf(head[1..]), head[0] != 0);
        }

        bool loops = data.Bytes[0] != 0;
        byte[] file = data.Bytes[1..];
        if (IsMusic(file))
            return new SoundClip(data.Name, file, ".qoa", SecondsOf(file), loops);
        if (!file.AsSpan().StartsWith("RIFF"u8))
            throw new InvalidDataException("neither WAV nor QOA");
        int bytesPerSecond = BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(28));
        return new SoundClip(data.Name, file, ".wav", (file.Length - WavHead) / (float)Math.Max(1, bytesPerSecond), loops);

        static bool IsMusic(ReadOnlySpan<byte> file) => file.StartsWith("qoaf"u8);

        static float SecondsOf(ReadOnlySpan<byte> music) => BinaryPrimitives.ReadInt32BigEndian(music[4..]) / (float)Rate;
    }
}

/// <summary>A second name for a sound: the asset's bytes are the name of the sound itself.</summary>
internal sealed class SoundNameReader : IAssetReader
{
    public string Kind => "soundname";

    public Type Type => typeof(SoundClip);

    public object Read(AssetData data) => data.Need<SoundClip>(Encoding.UTF8.GetString(data.Bytes));
}
