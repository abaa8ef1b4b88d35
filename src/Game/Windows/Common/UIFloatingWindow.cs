using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>A short message that disappears by itself.</summary>
public sealed class UIFloatingWindow : UIGenericWindow
{
    /// <summary>Seconds that a child takes to notice a message, and to read a letter or a Chinese character of it.</summary>
    private const float Noticing = 0.5f, Letter = 0.06f, Character = 0.14f;

    /// <summary>Seconds after which also a long list no longer covers the window below.</summary>
    private const float Longest = 6;

    private const char FirstChinese = '\u2E80';

    [FromTemplate] private readonly UIText _title = null!;
    [FromTemplate] private readonly UIImage _iconImage = null!;

    /// <summary>Seconds that a message stays, unless reading it takes longer.</summary>
    [FromTemplate] private readonly float _showDuration = 1;

    private Tween? _countdown;

    /// <summary>Shows another message and starts the time again.</summary>
    public void Assign(string title, bool IsShowIcon)
    {
        Object.SiblingIndex = int.MaxValue; // above windows that have opened since the last message
        _title.Text = title;
        _iconImage.Object.SetActive(IsShowIcon);
        CloseLater();
    }

    protected override void OnOpened() => CloseLater();

    protected override void OnClosing() => _countdown?.Kill();

    private void CloseLater()
    {
        _countdown?.Kill();
        float reading = Noticing + _title.Text.Sum(letter => letter < FirstChinese ? Letter : Character);
        _countdown = Tween.After(Math.Max(_showDuration, Math.Min(reading, Longest)), () => Close().Forget(WindowName), this);
    }
}
