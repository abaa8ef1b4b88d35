using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>A radio message: the pilot's face and words appear for a while.</summary>
public sealed class ZBattleYellBehaviour : Component
{
    [FromTemplate] private readonly UIText m_Message = null!;
    [FromTemplate] private readonly UIImage m_Image = null!;
    [FromTemplate] private readonly TimelineDirector m_Director = null!;

    /// <param name="image">The speaker's face; null for the one set by <see cref="SetImage"/>.</param>
    public void Play(Sprite? image, string message)
    {
        m_Image.OverrideSprite = image;
        m_Message.Text = message;
        m_Director.Time = 0;
        m_Director.Play();
    }

    public void Play(string message) => Play(null, message);

    /// <summary>Ends the message, so that only one pilot speaks at a time.</summary>
    public void FallSilent()
    {
        m_Director.Stop();
        m_Director.Time = 0;
        m_Director.Evaluate();
    }

    public void SetImage(Sprite? sprite) => m_Image.Sprite = sprite;

    protected override void OnEnabled() => FallSilent();

    protected override void OnDisabled() => m_Director.Stop();
}
