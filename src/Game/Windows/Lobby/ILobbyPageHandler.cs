namespace Zentor.Game.Windows;

/// <summary>The steps of a lobby page, called by <see cref="UIPageController"/>.</summary>
public interface ILobbyPageHandler
{
    /// <summary>Loads what the page needs. The previous page may still be shown.</summary>
    Task OnPageLoad();

    Task OnPageEnter();

    Task OnPageLeave(bool skipUnload);
}
