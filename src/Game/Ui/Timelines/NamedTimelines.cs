using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// Short timelines of one object, played by their names:
/// <c>&lt;With.NamedTimelines&gt;&lt;_clips name="Enter" clip="timelines/box-show"/&gt;…</c>.
/// </summary>
public sealed class NamedTimelines : Component, IUpdateHandler
{
    public sealed class Clip
    {
        public string name = "";
        public Timeline clip = null!;
    }

    [FromTemplate] private readonly List<Clip> _clips = [];

    private bool _isBackwards;

    /// <summary>Name of the timeline that was played last; empty at first.</summary>
    public string Current { get; private set; } = "";

    /// <summary>True when the last one has played to its end.</summary>
    public bool IsOver => !Director.IsPlaying;

    /// <summary>Made when it is first needed: an object that was never shown can be posed, too.</summary>
    private TimelineDirector Director => field ??= Object.GetOrAdd<TimelineDirector>();

    /// <summary>Plays a timeline and returns its length; 0 when there is none with that name.</summary>
    public double Play(string name)
    {
        if (Find(name) is not { } found)
            return 0;
        _isBackwards = false;
        Current = name;
        Director.Play(found);
        return found.Duration;
    }

    /// <summary>Plays a timeline from the end to the beginning. Sounds and calls are left out.</summary>
    public void PlayBackwards(string name)
    {
        if (Find(name) is not { } found)
            return;
        Pose(found, found.Duration);
        _isBackwards = true;
    }

    /// <summary>Shows a timeline's first moment without playing it.</summary>
    public void Rewind(string name)
    {
        if (Find(name) is { } found)
            Pose(found, 0);
    }

    public void OnUpdateManaged()
    {
        if (!_isBackwards)
            return;
        Director.Time = Math.Max(0, Director.Time - Time.Delta);
        Director.Evaluate();
        _isBackwards = Director.Time > 0;
    }

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnDisabled()
    {
        _isBackwards = false;
        UpdateManager.Remove(this);
    }

    private Timeline? Find(string name) => _clips.Find(clip => clip.name == name)?.clip;

    private void Pose(Timeline timeline, double time)
    {
        _isBackwards = false;
        Director.Stop();
        Director.Asset = timeline;
        Director.Time = time;
        Director.Evaluate();
    }
}
