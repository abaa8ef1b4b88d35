using Zentor.Engine;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The profile of another player, opened from a ranking.</summary>
public sealed class UIPlayerInfoWithTitleBar : UIGenericWindow
{
    /// <summary>In the order of overview, medals and records.</summary>
    [FromTemplate] private readonly IUIPlayerInfoPageBase[] _pages = null!;

    /// <summary>Hides the controls that only make sense on the player's own profile, which makes room for a written way out.</summary>
    [FromTemplate] private readonly bool _IsTitleBarWindows = false;

    [FromTemplate] private readonly SceneObject _ButtonCloseText = null!;

    private PageTurns _turns = null!;

    private UIPlayerInfoOverviewPage Overview => (UIPlayerInfoOverviewPage)_pages[0];

    /// <param name="targetPlayerID">Account of the player; 0 changes nothing.</param>
    public void Assign(long targetPlayerID, bool isElitePassUser)
    {
        if (targetPlayerID == 0)
            return;
        foreach (IUIPlayerInfoPageBase page in _pages)
            page.Assign(targetPlayerID);
        Overview.Assign(targetPlayerID, isElitePassUser);
    }

    public void SetRanKAndReputation(int rank, int reputation) => Overview.SetRanKAndReputation(rank, reputation);

    /// <param name="place">The player's place, in the words of the ranking; empty for none.</param>
    public void SetPlace(string place) => Overview.SetPlace(place);

    protected override void OnWindowAwake()
    {
        _turns = new PageTurns(_pages);
        _ButtonCloseText.SetActive(_IsTitleBarWindows);
        if (!_IsTitleBarWindows)
            Overview.KeepControls();
    }

    protected override void OnOpening()
    {
        _turns.Reset();
        _turns.MoveTo(0).Forget();
    }
}
