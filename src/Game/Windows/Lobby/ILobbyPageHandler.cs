namespace Zentor.Game.Windows;

/// <summary>A page of the lobby, as the page controller drives it.</summary>
public interface ILobbyPageHandler
{
    /// <summary>Gets ready what the page needs, while the page before may still be seen.</summary>
    Task OnPageLoad();

    Task OnPageEnter();

    Task OnPageLeave(bool skipUnload);
}
