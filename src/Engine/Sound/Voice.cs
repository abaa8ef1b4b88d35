namespace Zentor.Engine;

/// <summary>One clip that the mixer plays. Hold the mixer's lock while changing it.</summary>
internal sealed class Voice
{
    private const int Buffered = 128;

    /// <summary>Frames between silence and full volume for a voice that fades.</summary>
    private const float FadeFrames = SampleReader.Rate * 0.3f;

    private readonly short[] _buffer = new short[Buffered * 2];
    private SampleReader? _reader;
    private WavReader? _effect;
    private QoaReader? _music;
    private int _filled, _taken;
    private double _share;
    private (float Left, float Right) _last, _next;
    private float _level;

    public float Volume { get; set; } = 1;

    public float Pitch { get; set; } = 1;

    public bool Loops { get; set; }

    /// <summary>Begins and ends with a fade, and not at once.</summary>
    public bool Fades { get; set; }

    /// <summary>0 is heard before all others.</summary>
    public int Priority { get; set; } = 128;

    public SoundGroup? Group { get; set; }

    public bool IsPaused { get; set; }

    /// <summary>Fades out, most within the next few milliseconds: cut off, a sound would click.</summary>
    public bool IsEnding { get; set; }

    public bool IsDone { get; private set; } = true;

    /// <summary>In frames.</summary>
    public int Position => _reader?.Position ?? 0;

    public void Start(SoundClip clip)
    {
        _reader = clip.IsMusic ? _music ??= new QoaReader() : _effect ??= new WavReader();
        _reader.Open(clip);
        IsPaused = IsEnding = IsDone = false;
        _level = Fades ? 0 : Goal;
        Restart();
    }

    public void Seek(int frame)
    {
        _reader?.Seek(frame);
        Restart();
    }

    /// <summary>Adds the voice's samples. The volume slides to its goal, so that a fade has no steps.</summary>
    public void Mix(Span<float> stereo)
    {
        int frames = stereo.Length / 2;
        float from = _level, goal = IsPaused || IsEnding ? 0 : Goal, most = Fades ? frames / FadeFrames / 32768 : 1;
        goal = Math.Clamp(goal, from - most, from + most);
        float slope = (goal - from) / frames;
        if (IsPaused && from == 0)
            return;
        double pitch = Pitch;
        for (int i = 0; i < stereo.Length && !IsDone; i += 2)
        {
            float share = (float)_share;
            from += slope;
            stereo[i] += (_last.Left + (_next.Left - _last.Left) * share) * from;
            stereo[i + 1] += (_last.Right + (_next.Right - _last.Right) * share) * from;
            for (_share += pitch; _share >= 1 && !IsDone; _share--)
                Advance();
        }

        _level = goal;
        IsDone |= IsEnding && goal == 0;
    }

    /// <summary>Moves on silently.</summary>
    public void Skip(int frames)
    {
        if (IsEnding)
            IsDone = true;
        if (IsPaused || IsDone || _reader is not { Length: > 0 } reader)
            return;
        long position = reader.Position + (long)(frames * Pitch); // after a night's sleep it is far away
        if (position >= reader.Length && !Loops)
        {
            IsDone = true;
            return;
        }

        reader.Seek((int)(position % reader.Length));
        Restart();
    }

    private float Goal => Volume * (Group?.Volume ?? 1) / 32768;

    private void Restart()
    {
        _filled = _taken = 0;
        _share = 0;
        Advance();
        Advance();
    }

    private void Advance()
    {
        _last = _next;
        if (_taken == _filled)
        {
            _taken = 0;
            _filled = _reader!.Read(_buffer);
            if (_filled == 0 && Loops)
            {
                _reader.Seek(0); // the next sample is the first one: no gap
                _filled = _reader.Read(_buffer);
            }

            if (_filled == 0)
            {
                IsDone = true;
                return;
            }
        }

        _next = (_buffer[_taken * 2], _buffer[_taken * 2 + 1]);
        _taken++;
    }
}
