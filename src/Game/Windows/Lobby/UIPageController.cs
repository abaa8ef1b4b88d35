using Zentor.Engine;

namespace Zentor.Game.Windows;

/// <summary>Holds the current page of the lobby and calls the steps of the pages during a change.</summary>
public sealed class UIPageController : Component
{
    /// <summary>In the order of <see cref="ZLobbyModule.LobbyPage"/>.</summary>
    [FromTemplate] private readonly SceneObject[] _pageObjects = null!;

    private int _pageIndex = -1;

    /// <summary>Index of the current page; -1 before the first one.</summary>
    public int CurrentPageIndex => _pageIndex;

    public bool CheckCanChangePage(int pageIndex) => _pageObjects.Length >= 2 && HasPage(pageIndex) && pageIndex != _pageIndex;

    public Task LoadPage(int pageIndex) => HandlerOf(pageIndex)?.OnPageLoad() ?? Task.CompletedTask;

    public async Task EnterPage(int pageIndex)
    {
        if (!HasPage(pageIndex))
            return;
        try
        {
            if (HandlerOf(pageIndex) is { } page)
                await page.OnPageEnter();
        }
        catch
        {
            _pageObjects[pageIndex].SetActive(false); // or it would lie under the page that comes back
            throw;
        }

        _pageIndex = pageIndex;
    }

    /// <param name="skipUnload">True when the page should keep its data, because it is shown again at once.</param>
    public Task LeavePage(bool skipUnload) => HandlerOf(_pageIndex)?.OnPageLeave(skipUnload) ?? Task.CompletedTask;

    /// <summary>True when the Mission page shows its menu. Otherwise it opens the menu.</summary>
    public bool IsLobbyMissionPageMenuActive(int pageIndex)
    {
        if (!HasPage(pageIndex) || _pageObjects[pageIndex].Get<UILobbyMissionPage>() is not { } page
            || page.IsGameObjectMenusActive((int)UILobbyMissionPage.UISubPageType.Menu))
        {
            return true;
        }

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
