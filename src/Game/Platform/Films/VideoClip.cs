using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>A film: the root of a template whose timeline is what happens in it. Its sounds are in the timeline, its music here.</summary>
public sealed class VideoClip : Component
{
    [FromTemplate] private readonly TimelineDirector _director = null!;

    /// <summary>Without one there is silence behind the film's own sounds.</summary>
    [FromTemplate(Optional = true)] private readonly SoundClip? _music = null;

    public SoundClip? Music => _music;

    /// <summary>Plays to the end, is stopped, or stands still until <see cref="TimelineDirector.Play()"/>.</summary>
    public TimelineDirector Director => _director;
}
