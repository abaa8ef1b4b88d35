using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>The banner over a battle that was won.</summary>
public sealed class UIVictory : Component
{
    [FromTemplate] private readonly UIText _title = null!;

    /// <summary>Light behind the title, in its shape.</summary>
    [FromTemplate] private readonly UIText _titleEffect = null!;

    [FromTemplate] private readonly UIText _titleEffectLoop = null!;
    [FromTemplate] private readonly UIText _subtitle = null!;

    /// <summary>With the template's words.</summary>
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
