using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Lies under the row of the present level, with a button that buys the next one.</summary>
public sealed class UIElitePassSeperationLine : Component
{
    [FromTemplate] private readonly UIButton _ButtonBuyLevel = null!;
    [FromTemplate] private readonly TimelineController _TimelineController = null!;

    public void SetOnClickAction(Action action) => _ButtonBuyLevel.Click.Add(action);

    /// <summary>Takes its room in the track below a row.</summary>
    public void Assign(UIElitePassItem row)
    {
        Object.SetActive(true);
        Object.SiblingIndex = int.MaxValue; // the rows' places don't count it then
        Object.SiblingIndex = row.Object.SiblingIndex + 1;
    }

    public Task Show() => _TimelineController.Play("Show");

    public Task Hide() => Object.ActiveSelf ? _TimelineController.Play("Hide") : Task.CompletedTask;
}
