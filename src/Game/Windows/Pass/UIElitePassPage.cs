using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The track of rewards, when its turn has come.</summary>
public sealed class UIElitePassPage : UIPageBase
{
    /// <summary>Levels that were gained meanwhile are shown then.</summary>
    public Action? Entered { get; set; }

    protected override void OnEntered() => Entered?.Invoke();
}
