using Zentor.Content.Sounds;
using Zentor.Engine;

namespace Zentor.Workbench.Battles;

/// <summary>Writes the mixer's output to a file, frame by frame, in place of a sound card.</summary>
/// <param name="path">The file to write.</param>
/// <param name="only">The group to listen to; null for everything.</param>
internal sealed class SoundTrack(string path, string? only)
{
    private readonly List<float> _left = [], _right = [];
    private double _due;

    public void Listen(double seconds)
    {
        Engine.Mixer.Main.IsHeard = true;
        foreach (SoundGroup group in SoundGroup.All)
            if (only != null && group.Name != only)
                group.Volume = 0; // each time: the game sets it, too
        _due += seconds * Stereo.Rate;
        var samples = new float[(int)_due * 2];
        _due -= (int)_due;
        Engine.Mixer.Main.Mix(samples);
        for (int i = 0; i < samples.Length; i += 2)
        {
            _left.Add(samples[i]);
            _right.Add(samples[i + 1]);
        }
    }

    /// <summary>Writes the file and says how loud it is.</summary>
    public void Save()
    {
        var sound = new Stereo(_left.Count);
        _left.CopyTo(sound.Left);
        _right.CopyTo(sound.Right);
        File.WriteAllBytes(path, SoundFile.WriteWav(sound));
        float peak = _left.Concat(_right).Max(MathF.Abs);
        Console.WriteLine(FormattableString.Invariant(
            $"sound: {Loudness.Whole(sound):0.0} LUFS, loudest 0.4 s {Loudness.Loudest(sound, 0.4):0.0}, peak {20 * Math.Log10(Math.Max(peak, 1e-5)):0.0} dB"));
    }
}
