using Zentor.Core;

namespace Zentor.Engine;

public enum TimelineWrap
{
    /// <summary>Stops at its end and stays there.</summary>
    Hold,
    Loop,
}

/// <summary>Plays a timeline on its object and those below it. At the end the time equals the duration.</summary>
public sealed class TimelineDirector : Component
{
    private static readonly List<TimelineDirector> _playing = [];

    private readonly Dictionary<int, SceneObject> _bound = [];
    private readonly List<TimelineProperty> _properties = [];
    private readonly List<TimelineClip> _clips = [];
    private Timeline? _asset;
    private bool _built;
    private bool _fresh;

    public Timeline? Asset
    {
        get => _asset;
        set
        {
            if (_asset == value)
                return;
            Halt();
            _asset = value;
            _built = false;
            Time = 0;
        }
    }

    /// <summary>Seconds. Writing it changes nothing on the screen before <see cref="Evaluate"/> or the next frame of a play.</summary>
    public double Time { get; set; }

    /// <summary>0 without a timeline.</summary>
    public double Duration => _asset?.Duration ?? 0;

    public TimelineWrap Wrap { get; set; }

    public bool PlayOnAwake { get; set; }

    /// <summary>Real time: goes on while the game stands still.</summary>
    public bool Unscaled { get; set; }

    /// <summary>Moves only with <see cref="Step"/>.</summary>
    public bool Manual { get; set; }

    public bool IsPlaying { get; private set; }

    public bool IsPaused { get; private set; }

    /// <summary>Raised at the natural end and when stopped.</summary>
    public TemplateEvent Stopped { get; } = new();

    /// <summary>From where it stands; from the start when it stood at the end.</summary>
    [BoundInTemplate]
    public void Play()
    {
        if (_asset == null || IsPlaying)
            return;
        if (!IsPaused && Time >= Duration)
            Time = 0;
        IsPaused = false;
        IsPlaying = true;
        _fresh = true;
        Build();
        foreach (TimelineProperty property in _properties)
            property.Restart();
        ReadyClips();
        if (!_playing.Contains(this))
            _playing.Add(this);
    }

    public void Play(Timeline? asset)
    {
        Halt();
        Asset = asset;
        Time = 0;
        Play();
    }

    public void Pause()
    {
        if (!IsPlaying)
            return;
        IsPlaying = false;
        IsPaused = true;
        StopClips();
    }

    [BoundInTemplate]
    public void Stop()
    {
        bool played = IsPlaying || IsPaused;
        Halt();
        Time = 0;
        if (played)
            Stopped.Raise();
    }

    /// <summary>Shows the present time without playing.</summary>
    public void Evaluate()
    {
        Build();
        foreach (TimelineProperty property in _properties)
        {
            property.Restart();
            property.Apply(Time);
        }
    }

    /// <summary>Blends two timelines: properties that both change get a value between the two.</summary>
    /// <param name="share">The share of this timeline, from 0 to 1.</param>
    public void EvaluateOver(TimelineDirector before, float share)
    {
        before.Evaluate();
        Build();
        foreach (TimelineProperty property in _properties)
        {
            property.Restart();
            property.ApplyOver(before._properties.Find(other => other.Changes(property.Node, property.Name)), before.Time, Time, share);
        }
    }

    /// <summary>Puts another object in the place of the one that the timeline names.</summary>
    /// <param name="target">Index into <see cref="Timeline.Targets"/>.</param>
    /// <param name="node">Null for the named one again.</param>
    public void Bind(int target, SceneObject? node)
    {
        if (node == null)
            _bound.Remove(target);
        else
            _bound[target] = node;
        _built = false;
    }

    /// <summary>Looks its objects up again, after some were exchanged.</summary>
    public void Rebuild()
    {
        StopClips();
        _built = false;
        Build();
        ReadyClips();
    }

    /// <summary>Moves the time on and shows it.</summary>
    public void Step(double seconds)
    {
        if (!IsPlaying || _asset == null)
            return;
        // The frame that starts it shows the first moment, not the second.
        Time += _fresh && !Manual ? 0 : seconds;
        _fresh = false;
        double duration = Duration;
        if (Time < duration)
        {
            Show(Time);
            return;
        }

        Show(duration);
        if (Wrap == TimelineWrap.Loop && duration > 0)
        {
            StopClips();
            Time %= duration;
            ReadyClips();
            return;
        }

        Time = duration;
        Halt();
        Stopped.Raise();
    }

    protected override void OnEnabled()
    {
        if (PlayOnAwake)
            Play();
    }

    protected override void OnDisabled() => Stop();

    internal static void StepAll()
    {
        int count = _playing.Count;
        for (int i = 0; i < count; i++)
        {
            TimelineDirector director = _playing[i];
            if (director is not { IsPlaying: true, Manual: false })
                continue;
            try
            {
                director.Step(director.Unscaled ? Engine.Time.RealDelta : Engine.Time.Delta);
            }
            catch (Exception error)
            {
                // A property that can't be set now can't be set in the next
                // frame either. Stop, so that tasks which await the end go on.
                Log.Error(error, $"{director}, {director._asset?.Path}");
                director.Stop();
            }
        }

        if (count > 0)
            _playing.RemoveAll(static director => !director.IsPlaying);
    }

    internal static void Reset() => _playing.Clear();

    private void Halt()
    {
        IsPlaying = IsPaused = false;
        StopClips();
    }

    private void Build()
    {
        if (_built || _asset == null)
            return;
        _built = true;
        _properties.Clear();
        _clips.Clear();
        foreach (TimelineTrack track in _asset.Tracks)
        {
            if (Find(track.Target) is { } node && TimelineProperty.Bind(node, track) is { } property)
            {
                property.Node = node;
                property.Name = track.Property;
                _properties.Add(property);
            }
            else
                Log.Warning($"{_asset.Path}({track.Line}): {Object.Path} has no {track.Target} {track.Property}");
        }

        foreach (TimelineClipPlan plan in _asset.Clips)
        {
            TimelineClip clip = plan.Create();
            clip.At = plan.At;
            clip.Length = plan.Length;
            clip.Director = this;
            clip.Target = Find(plan.Target);
            _clips.Add(clip);
        }
    }

    private SceneObject? Find(string target) =>
        _bound.TryGetValue(_asset!.Targets.ToList().IndexOf(target), out SceneObject? bound) ? bound.OrNone()
        : target.Length == 0 ? Object
        : Object.Find(target);

    private void Show(double time)
    {
        foreach (TimelineProperty property in _properties)
            property.Apply(time);
        for (int i = 0; i < _clips.Count && IsPlaying; i++)
        {
            TimelineClip clip = _clips[i];
            try
            {
                if (clip.State == ClipState.Waiting && time >= clip.At)
                {
                    clip.State = ClipState.Running;
                    clip.OnStart();
                }

                if (clip.State != ClipState.Running)
                    continue;
                clip.OnFrame(Math.Min(time - clip.At, clip.Length));
                if (time < clip.At + clip.Length)
                    continue;
                clip.State = ClipState.Over;
                clip.OnStop();
            }
            catch (Exception error)
            {
                Fail(clip, error);
            }
        }
    }

    /// <summary>Marks clips that end before the present time as over, so that they aren't played any more.</summary>
    private void ReadyClips()
    {
        foreach (TimelineClip clip in _clips)
            clip.State = clip.At + clip.Length < Time ? ClipState.Over : ClipState.Waiting;
    }

    private void StopClips()
    {
        foreach (TimelineClip clip in _clips)
        {
            if (clip.State != ClipState.Running)
                continue;
            clip.State = ClipState.Over;
            try
            {
                clip.OnStop();
            }
            catch (Exception error)
            {
                Fail(clip, error);
            }
        }
    }

    private void Fail(TimelineClip clip, Exception error)
    {
        clip.State = ClipState.Over;
        Log.Error(error, $"{_asset?.Path}, {clip.GetType().Name}");
    }
}
