namespace Zentor.Game.Platform;

/// <summary>Shows notifications outside the game's window.</summary>
public interface INoticeService
{
    /// <summary>Shows a notification and returns its number; null when the desktop can't show any.</summary>
    Task<uint?> Show(string title, string message);

    Task Withdraw(uint notice);
}
