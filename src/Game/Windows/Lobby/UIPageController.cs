using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>Knows which of the lobby's pages is shown and hands each step of a move on to the page itself.</summary>
public sealed class UIPageController : Component
{
    /// <summary>In the order of <see cref="ZLobbyModule.LobbyPage"/>.</summary>
    [FromTemplate] private readonly SceneObject[] _pageObjects = null!;

    private int _pageIndex = -1;

    /// <summary>-1 before the first page was entered.</summary>
    public int CurrentPageIndex => _pageIndex;

    public bool CheckCanChangePage(int pageIndex) => _pageObjects.Length >= 2 && HasPage(pageIndex) && pageIndex != _pageIndex;

    public Task LoadPage(int pageIndex) => HandlerOf(pageIndex)?.OnPageLoad() ?? Task.CompletedTask;

    public async Task EnterPage(int pageIndex)
    {
        if (!HasPage(pageIndex))
            return;
        if (HandlerOf(pageIndex) is { } page)
            await page.OnPageEnter();
        _pageIndex = pageIndex;
    }

    /// <param name="skipUnload">Whether the page keeps what it loaded, as it comes back at once.</param>
    public Task LeavePage(bool skipUnload) => HandlerOf(_pageIndex)?.OnPageLeave(skipUnload) ?? Task.CompletedTask;

    /// <summary>Whether the Mission page shows its menu. If it shows something else, it goes back there now.</summary>
    public bool IsLobbyMissionPageMenuActive(int pageIndex)
    {
        if (!HasPage(pageIndex) || _pageObjects[pageIndex].Get<UILobbyMissionPage>() is not { } page || page.IsGameObjectMenusActive((int)UILobbyMissionPage.UISubPageType.Menu))
            return true;
        page.EnterMenu(UILobbyMissionPage.UISubPageType.Menu);
        return false;
    }

    protected override void OnCreated()
    {
        foreach (SceneObject page in _pageObjects)
            page.SetActive(false);
    }

    private bool HasPage(int pageIndex) => pageIndex >= 0 && pageIndex < _pageObjects.Length;

    private ILobbyPageHandler? HandlerOf(int pageIndex) => HasPage(pageIndex) ? _pageObjects[pageIndex].Get<ILobbyPageHandler>() : null;
}
