using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Plays a named timeline backwards each time it is told to.</summary>
public sealed class AnimationReversePlay : Component, ILateUpdateHandler
{
    /// <summary>Its own object's when the template names none.</summary>
    [FromTemplate(Optional = true)] private NamedTimelines? m_animation = null;

    [FromTemplate] private readonly string m_clipName = "";

    /// <summary>Timelines switch it on; it goes off by itself.</summary>
    [FromTemplate]
    public bool m_play { get; set; }

    public void OnLateUpdateManaged()
    {
        if (!m_play)
            return;
        m_play = false;
        m_animation?.PlayBackwards(m_clipName);
    }

    protected override void OnEnabled() => UpdateManager.Add(this);

    protected override void OnStart() => m_animation ??= Get<NamedTimelines>();

    protected override void OnDisabled() => UpdateManager.Remove(this);
}
