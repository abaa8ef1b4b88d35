using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>All that the player owns, on four pages. What is chosen stands in the aisle.</summary>
public sealed class UIWarehouseWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _btnClose = null!;
    [FromTemplate] private readonly IUIWarehousePageBase[] _pages = null!;
    [FromTemplate] private readonly int _initPageIndex = 0;
    [FromTemplate] private readonly Outlook _aisle = null!;

    private PageTurns _turns = null!;

    public void MoveToPage(int newPageIndex) => _turns.MoveTo(newPageIndex).Forget();

    /// <summary>Null to clear the stand.</summary>
    public void ShowOnStand(ZAircraftData? aircraft) => _aisle.World?.GetBelow<AircraftStand>()?.Show(aircraft).Forget();

    /// <summary>For pages that have a way back of their own.</summary>
    public void ShowClose(bool show) => _btnClose.Object.SetActive(show);

    /// <summary>From a series back to all of them, and from there out.</summary>
    public override Task GoBack() => _turns.Index >= 0 && _pages[_turns.Index].GoBack() ? Task.CompletedTask : Close();

    protected override void OnWindowAwake()
    {
        _btnClose.Click.Add(Close);
        _turns = new PageTurns(_pages);
    }

    protected override void OnWindowEnable() => ResetUI().Forget();

    private async Task ResetUI()
    {
        ShowClose(true);
        ShowOnStand(null);
        _turns.Reset();
        await Wait.NextFrame(Disabled);
        await _turns.MoveTo(_initPageIndex);
    }
}
