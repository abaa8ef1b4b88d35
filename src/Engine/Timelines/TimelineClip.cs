namespace Zentor.Engine;

/// <summary>
/// Something that a timeline does for a while. Derive from it and name the class as an element of the timeline; its public
/// properties are the element's attributes. Each director has clips of its own.
/// </summary>
public abstract class TimelineClip
{
    /// <summary>Seconds from the timeline's start.</summary>
    public double At { get; internal set; }

    /// <summary>Seconds; 0 for something that happens at once.</summary>
    public double Length { get; internal set; }

    /// <summary>The object that the timeline names for it; the director's own when it names none.</summary>
    public SceneObject? Target { get; internal set; }

    public TimelineDirector Director { get; internal set; } = null!;

    internal ClipState State { get; set; }

    /// <summary>
    /// Seconds of a clip whose timeline doesn't say "for"; 0 for one that happens at once. Its attributes are set before it is asked.
    /// </summary>
    protected internal virtual double DefaultLength => 0;

    protected internal virtual void OnStart() { }

    /// <summary>Once a frame while the clip runs, and once more with the whole length at its end.</summary>
    protected internal virtual void OnFrame(double time) { }

    /// <summary>At the clip's end, and when the timeline is paused or stopped meanwhile.</summary>
    protected internal virtual void OnStop() { }
}

internal enum ClipState
{
    Waiting,
    Running,
    Over,
}
