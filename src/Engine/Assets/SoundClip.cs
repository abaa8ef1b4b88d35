namespace Zentor.Engine;

/// <summary>A sound as a file in memory, for the device that plays it.</summary>
/// <param name="file">16 bits, 44.1 kHz: WAV for effects, QOA for music.</param>
/// <param name="extension">".wav" or ".qoa".</param>
/// <param name="seconds">How long it lasts, once round.</param>
/// <param name="loops">Made to start again without a seam.</param>
public sealed class SoundClip(string name, byte[] file, string extension, float seconds, bool loops)
{
    public string Name { get; } = name;

    public byte[] File { get; } = file;

    public string Extension { get; } = extension;

    public float Seconds { get; } = seconds;

    public bool Loops { get; } = loops;

    /// <summary>Music is played from its file piece by piece, an effect from decoded samples.</summary>
    public bool IsMusic => Extension == ".qoa";
}
