using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The player's possessions, on four pages. The selected aircraft is shown in the scene behind.</summary>
public sealed class UIWarehouseWindow : UIGenericWindow
{
    [FromTemplate] private readonly UIButton _btnClose = null!;
    [FromTemplate] private readonly IUIWarehousePageBase[] _pages = null!;
    [FromTemplate] private readonly int _initPageIndex = 0;
    [FromTemplate] private readonly Outlook _aisle = null!;

    private PageTurns _turns = null!;

    public void MoveToPage(int newPageIndex) => _turns.MoveTo(newPageIndex).Forget();

    /// <summary>Shows an aircraft; null removes it.</summary>
    public void ShowOnStand(ZAircraftData? aircraft) => _aisle.Find<AircraftStand>()?.Show(aircraft).Forget();

    /// <summary>Shows or hides the button that closes the window. Pages with their own button to go back hide it.</summary>
    public void ShowClose(bool show) => _btnClose.Object.SetActive(show);

    /// <summary>Goes back from a series to the list, and from there closes the window.</summary>
    public override Task GoBack() => _turns.Index >= 0 && _pages[_turns.Index].GoBack() ? Stepped : Close();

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
