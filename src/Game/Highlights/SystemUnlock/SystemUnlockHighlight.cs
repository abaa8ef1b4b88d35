using Zentor.Game.Windows;

namespace Zentor.Game.Highlights;

/// <summary>A part of the game has opened at this place: marked until the player goes there, also over a restart.</summary>
/// <param name="saveKey">Of the preference that keeps the mark.</param>
/// <param name="systems">Those that open here.</param>
/// <param name="path">Where the place lies, from its root.</param>
public abstract class SystemUnlockHighlight(string saveKey, long[] systems, params string[] path) : ZHighlight
{
    private readonly string _node = $"{path[^1]}.SystemUnlock";
    private int? _page;

    protected override Task OnRegister()
    {
        Group(path);
        Count(_node, path[^1], () => SaveManager.GetBool(saveKey));
        Listen<ZentorSystemUnlockedEvent>(EGameEvent.SYSTEM_UNLOCKING, args =>
        {
            if (Array.IndexOf(systems, args.SystemID) >= 0 && !IsThere)
                Set(true);
        });
        ListenToVisit();
        return Task.CompletedTask;
    }

    /// <summary>The player looks at the place already, and sees what opens there.</summary>
    private bool IsThere => _page is { } page && ZLobbyModule.Instance?.CurrentPageIndex == page;

    protected abstract void ListenToVisit();

    protected void ListenToPage(int index)
    {
        _page = index;
        Listen<ZentorEventUILobbyPageChangedArgs>(EGameEvent.UI_LOBBY_PAGE_CHANGED, args =>
        {
            if (args.PageIndex == index)
                Visited();
        });
    }

    protected void Visited() => Set(false);

    private void Set(bool marked)
    {
        if (SaveManager.GetBool(saveKey) == marked)
            return;
        SaveManager.SetBool(saveKey, marked);
        Notify(_node);
    }
}
