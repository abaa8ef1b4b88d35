namespace Zentor.Engine;

/// <summary>Plays a clip. It falls silent when its object is hidden or destroyed.</summary>
public sealed class AudioSource : Component
{
    private readonly Voice _voice = new();
    private SoundClip? _clip;
    private float _volume = 1;
    private bool _mute;

    /// <summary>A new clip is silent until it is played.</summary>
    public SoundClip? Clip
    {
        get => _clip;
        set
        {
            if (_clip == value)
                return;
            Stop();
            _clip = value;
        }
    }

    /// <summary>0 to 1. It may change at any time: steps are smoothed.</summary>
    public float Volume
    {
        get => _volume;
        set
        {
            _volume = Math.Clamp(value, 0, 1);
            _voice.Volume = _mute ? 0 : _volume;
        }
    }

    /// <summary>Plays on silently.</summary>
    public bool Mute
    {
        get => _mute;
        set
        {
            _mute = value;
            Volume = _volume;
        }
    }

    public bool Loops
    {
        get => _voice.Loops;
        set => _voice.Loops = value;
    }

    /// <summary>Speed and height: 2 is an octave up.</summary>
    public float Pitch
    {
        get => _voice.Pitch;
        set => _voice.Pitch = Math.Clamp(value, 0.05f, 8);
    }

    /// <summary>0 to 255: when too many play at once, those with the highest numbers aren't heard.</summary>
    public int Priority
    {
        get => _voice.Priority;
        set => _voice.Priority = value;
    }

    public SoundGroup? Group
    {
        get => _voice.Group;
        set => _voice.Group = value;
    }

    /// <summary>
    /// For the sea behind a scene: it fades in when the scene is shown, and out when it is hidden.
    /// One that is there for a single picture isn't heard.
    /// </summary>
    public bool FadesWithScene
    {
        get => _voice.Fades;
        set => _voice.Fades = value;
    }

    /// <summary>False while paused.</summary>
    public bool IsPlaying => !_voice.IsDone && !_voice.IsPaused && !_voice.IsEnding;

    /// <summary>The position in the clip.</summary>
    public float Seconds
    {
        get => _voice.Position / (float)SampleReader.Rate;
        set => Mixer.Main.Seek(_voice, (int)(value * SampleReader.Rate));
    }

    /// <summary>Plays from the beginning; a paused one goes on.</summary>
    public void Play()
    {
        if (_clip == null || !IsRunning)
            return;
        if (_voice is { IsPaused: true, IsDone: false })
            _voice.IsPaused = false;
        else
            Mixer.Main.Start(_voice, _clip);
    }

    public void Pause() => _voice.IsPaused = true;

    public void Stop()
    {
        _voice.IsEnding = true;
        _voice.IsPaused = false; // a paused voice is passed over, so it would never end
    }

    protected override void OnEnabled()
    {
        if (FadesWithScene)
            Play();
    }

    protected override void OnDisabled() => Stop();
}
