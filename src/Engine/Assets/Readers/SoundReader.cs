using System.Buffers.Binary;
using System.Text;

namespace Zentor.Engine;

/// <summary>One byte that tells whether it loops, then the sound's file.</summary>
internal sealed class SoundReader : IAssetReader
{
    private const int Rate = 44100, WavHead = 44;

    public string Kind => "sound";

    public Type Type => typeof(SoundClip);

    public object Read(AssetData data)
    {
        if (data.Bytes.Length <= WavHead)
            throw new InvalidDataException("too short for a sound");
        bool loops = data.Bytes[0] != 0;
        byte[] file = data.Bytes[1..];
        if (file.AsSpan().StartsWith("qoaf"u8))
            return new SoundClip(data.Name, file, ".qoa", BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(4)) / (float)Rate, loops);
        if (!file.AsSpan().StartsWith("RIFF"u8))
            throw new InvalidDataException("neither WAV nor QOA");
        int bytesPerSecond = BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(28));
        return new SoundClip(data.Name, file, ".wav", (file.Length - WavHead) / (float)Math.Max(1, bytesPerSecond), loops);
    }
}

/// <summary>A second name: the bytes are that of the sound itself.</summary>
internal sealed class SoundNameReader : IAssetReader
{
    public string Kind => "soundname";

    public Type Type => typeof(SoundClip);

    public object Read(AssetData data) => data.Need<SoundClip>(Encoding.UTF8.GetString(data.Bytes));
}
