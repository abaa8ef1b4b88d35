using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Plays a named timeline backwards each time it is switched on.</summary>
public sealed class AnimationReversePlay : Component, ILateUpdateHandler
{
    /// <summary>Null: the timelines of its own object.</summary>
    [FromTemplate(Optional = true)] private NamedTimelines? m_animation = null;

    [FromTemplate] private readonly string m_clipName = "";

    /// <summary>Timelines switch it on; it switches itself off again.</summary>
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
