using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The line below the current level, with the button to buy the next one.</summary>
public sealed class UIElitePassSeperationLine : Component
{
    private const long BuyLevel = 810006024;

    [FromTemplate] private readonly UIButton _ButtonBuyLevel = null!;
    [FromTemplate] private readonly UIText _textBuyLevel = null!;
    [FromTemplate] private readonly TimelineController _TimelineController = null!;

    public void SetOnClickAction(Action action) => _ButtonBuyLevel.Click.Add(action);

    /// <summary>Places the line below a row, and names the level that the button buys.</summary>
    public void Assign(UIElitePassItem row, UIElitePassItem next)
    {
        _textBuyLevel.Text = LocalizationManager.Format(BuyLevel, next.UnlockLevel);
        Object.SetActive(true);
        Object.SiblingIndex = int.MaxValue; // so that it doesn't change the index of the rows
        Object.SiblingIndex = row.Object.SiblingIndex + 1;
    }

    public Task Show() => _TimelineController.Play("Show");

    /// <summary>A line that isn't there yet gets ready, or it would flash up before it comes in.</summary>
    public Task Hide() => Object.ActiveSelf ? _TimelineController.Play("Hide") : _TimelineController.Prepare();
}
