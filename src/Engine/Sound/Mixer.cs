namespace Zentor.Engine;

/// <summary>
/// Adds up everything that sounds. A device asks it for samples from a thread of its own; without one the game's clock
/// drives it, and every sound still ends when it should.
/// </summary>
public sealed class Mixer
{
    /// <summary>Voices heard at once; more than this nobody can tell apart. Less important and older ones go on silently.</summary>
    private const int MostHeard = 32;

    /// <summary>Seconds after which a device that takes no more samples counts as gone: the system's sound server may have ended.</summary>
    private const double Patience = 1;

    private readonly Lock _lock = new();
    private readonly List<Voice> _voices = [];
    private double _untaken;

    static Mixer() => GameLoop.Add(Phase.Draw, () => Main.Follow(Time.RealDelta));

    public static Mixer Main { get; } = new();

    /// <summary>Whether a device takes the samples.</summary>
    public bool IsHeard { get; set; }

    /// <summary>0 to 1, for all groups.</summary>
    public float Volume { get; set; } = 1;

    public int Playing
    {
        get
        {
            lock (_lock)
                return _voices.Count;
        }
    }

    /// <summary>Fills pairs of left and right at 44.1 kHz, each from -1 to 1.</summary>
    public void Mix(Span<float> stereo)
    {
        stereo.Clear();
        _untaken = 0;
        lock (_lock)
        {
            for (int i = 0; i < _voices.Count; i++)
            {
                if (i < MostHeard)
                    _voices[i].Mix(stereo);
                else
                    _voices[i].Skip(stereo.Length / 2);
            }

            RemoveDone();
        }

        float volume = Volume;
        for (int i = 0; i < stereo.Length; i++)
            stereo[i] = Soft(stereo[i] * volume);
    }

    internal void Start(Voice voice, SoundClip clip)
    {
        lock (_lock)
        {
            _voices.Remove(voice);
            voice.Start(clip);
            // Among equals the newest comes first.
            int at = 0;
            while (at < _voices.Count && _voices[at].Priority < voice.Priority)
                at++;
            _voices.Insert(at, voice);
        }
    }

    internal void Seek(Voice voice, int frame)
    {
        lock (_lock)
            voice.Seek(frame);
    }

    private void Follow(double seconds)
    {
        if (IsHeard && _untaken < Patience)
        {
            _untaken += seconds;
            return;
        }

        lock (_lock)
        {
            foreach (Voice voice in _voices)
                voice.Skip((int)(seconds * SampleReader.Rate));
            RemoveDone();
        }
    }

    private void RemoveDone()
    {
        for (int i = _voices.Count - 1; i >= 0; i--)
            if (_voices[i].IsDone)
                _voices.RemoveAt(i);
    }

    /// <summary>Compresses samples that are too loud instead of cutting them off.</summary>
    private static float Soft(float value)
    {
        float over = MathF.Abs(value) - 0.8f;
        return over <= 0 ? value : MathF.CopySign(0.8f + over / (1 + over * 5), value);
    }
}
