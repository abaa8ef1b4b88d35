using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>The banner after a won battle.</summary>
public sealed class UIVictory : Component
{
    /// <summary>Seconds until the result's evening covers the whole screen.</summary>
    internal const float ResultAppears = 0.25f;

    private const float EveningFalls = 0.3f;

    [FromTemplate] private readonly UIText _title = null!;

    /// <summary>A glow in the shape of the title, behind it.</summary>
    [FromTemplate] private readonly UIText _titleEffect = null!;

    [FromTemplate] private readonly UIText _titleEffectLoop = null!;
    [FromTemplate] private readonly UIText _subtitle = null!;
    [FromTemplate] private readonly CanvasGroup _evening = null!;

    /// <summary>Shows the banner with the template's own words.</summary>
    public void Show() => Object.SetActive(true);

    public void Show(string title, string subtitle)
    {
        _title.Text = _titleEffect.Text = _titleEffectLoop.Text = title;
        if (subtitle.Length == 0)
            _subtitle.Object.SetActive(false);
        else
            _subtitle.Text = subtitle;
        Show();
    }

    /// <summary>For a battle that ends without the film of the way home. After the film it is evening already.</summary>
    public void FadeEveningIn()
    {
        _evening.Alpha = 0;
        _evening.FadeTo(1, EveningFalls).Unscaled();
    }

    /// <summary>Stays until the result's evening has covered it, so that the battle doesn't show through.</summary>
    public void Hide() => Tween.After(ResultAppears, () => Object.SetActive(false), this).Unscaled();
}
