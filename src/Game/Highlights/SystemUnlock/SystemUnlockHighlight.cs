using Zentor.Game.Windows;

namespace Zentor.Game.Highlights;

/// <summary>A system was unlocked at this place of the lobby. Shown until the player goes there, also after a restart.</summary>
/// <param name="saveKey">Key of the preference that saves the badge.</param>
/// <param name="systems">The systems that belong to this place.</param>
/// <param name="path">Keys of the nodes from the root to this place.</param>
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

    /// <summary>True when the player is at this place already.</summary>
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
