using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Base of a part of the result's pages. It fades in, with a sound and a timeline if it has them, in real time.</summary>
public abstract class UIBattleResult_AnimatedPart : Component
{
    protected const float FadeSeconds = 0.4f;

    [FromTemplate(Optional = true)] private readonly CanvasGroup? _fadeInCanvasGroup = null;

    /// <summary>Sound of its appearance; empty for none.</summary>
    [FromTemplate] private readonly string _fadeInSoundEffect = "";

    [FromTemplate(Optional = true)] private readonly TimelineDirector? _fadeInTimeline = null;
    [FromTemplate] private readonly bool _hideOnAwake = false;

    /// <summary>True when the page waits for the end of this part, even if the parts appear at the same time.</summary>
    [FromTemplate] private readonly bool _exclusive = false;

    internal bool Exclusive => _exclusive;

    /// <summary>Shows the part. Cancelled when it is hidden meanwhile.</summary>
    public virtual async Task Animate(UIBattleResult_Context context)
    {
        AudioManager.PlaySound(_fadeInSoundEffect);
        Tween? fade = _fadeInCanvasGroup == null ? null : FadeIn(_fadeInCanvasGroup);
        if (_fadeInTimeline != null)
        {
            _fadeInTimeline.Play();
            // Waits for the director, not for the time: after a failure the time is 0 again.
            await Wait.While(() => _fadeInTimeline.IsPlaying, Disabled);
        }

        if (fade != null)
            await Wait.While(() => fade.IsActive, Disabled);
    }

    public void FadeOut()
    {
        if (_fadeInCanvasGroup == null)
            return;
        _fadeInCanvasGroup.BlocksTouches = false;
        Tween.KillAll(_fadeInCanvasGroup);
        _fadeInCanvasGroup.FadeTo(0, FadeSeconds).Unscaled();
    }

    /// <summary>Shows the end of its timeline at once.</summary>
    protected void EndTimeline()
    {
        if (_fadeInTimeline is { IsPlaying: true })
            _fadeInTimeline.Time = _fadeInTimeline.Duration;
    }

    protected static Tween FadeIn(CanvasGroup group) =>
        group.FadeTo(1, FadeSeconds).Unscaled().OnComplete(() => group.BlocksTouches = true);

    protected static void Hide(CanvasGroup group)
    {
        group.Alpha = 0;
        group.BlocksTouches = false;
    }

    protected override void OnCreated()
    {
        if (_hideOnAwake && _fadeInCanvasGroup != null)
            Hide(_fadeInCanvasGroup);
    }
}
