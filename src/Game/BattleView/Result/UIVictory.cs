using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>The banner after a won battle.</summary>
public sealed class UIVictory : Component
{
    [FromTemplate] private readonly UIText _title = null!;

    /// <summary>A glow in the shape of the title, behind it.</summary>
    [FromTemplate] private readonly UIText _titleEffect = null!;

    [FromTemplate] private readonly UIText _titleEffectLoop = null!;
    [FromTemplate] private readonly UIText _subtitle = null!;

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

    public void Hide() => Object.SetActive(false);
}
