using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The page with the pass's rewards.</summary>
public sealed class UIElitePassPage : UIPageBase
{
    /// <summary>Called when the page is shown. Levels that were gained meanwhile are animated then.</summary>
    public Action? Entered { get; set; }

    protected override void OnEntered() => Entered?.Invoke();
}
