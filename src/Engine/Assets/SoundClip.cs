namespace Zentor.Engine;

/// <summary>A sound for the device that plays it: 16 bits, 44.1 kHz.</summary>
public sealed class SoundClip
{
    /// <param name="file">WAV for effects, QOA for music.</param>
    /// <param name="extension">".wav" or ".qoa".</param>
    /// <param name="seconds">How long it lasts, once round.</param>
    /// <param name="loops">Made to start again without a seam.</param>
    public SoundClip(string name, byte[] file, string extension, float seconds, bool loops)
        : this(name, file.Length, (from, bytes) => file.AsSpan(from, bytes.Length).CopyTo(bytes), extension, seconds, loops) => File = file;

    /// <summary>Music of some minutes, which is read from the disk as it plays.</summary>
    internal SoundClip(string name, int length, PartReader parts, string extension, float seconds, bool loops)
    {
        Name = name;
        Length = length;
        Parts = parts;
        Extension = extension;
        Seconds = seconds;
        Loops = loops;
    }

    public string Name { get; }

    /// <summary>The whole sound file; empty for music, which is read from the bundle while it plays.</summary>
    public byte[] File { get; } = [];

    public string Extension { get; }

    public float Seconds { get; }

    public bool Loops { get; }

    /// <summary>Music is decoded piece by piece, an effect lies there as samples.</summary>
    public bool IsMusic => Extension == ".qoa";

    /// <summary>Bytes of the file.</summary>
    internal int Length { get; }

    internal PartReader Parts { get; }
}
