using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>Root of a film's template. Its timeline contains the pictures and sounds; the music is set here.</summary>
public sealed class VideoClip : Component
{
    [FromTemplate] private readonly TimelineDirector _director = null!;

    /// <summary>The music; null for none.</summary>
    [FromTemplate(Optional = true)] private readonly SoundClip? _music = null;

    public SoundClip? Music => _music;

    /// <summary>Plays, stops or pauses the film.</summary>
    public TimelineDirector Director => _director;
}
