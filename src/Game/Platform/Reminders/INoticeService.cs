namespace Zentor.Game.Platform;

/// <summary>What shows notices beside the game's window.</summary>
public interface INoticeService
{
    /// <summary>Answers the notice's number, or null where nobody shows any.</summary>
    Task<uint?> Show(string title, string message);

    Task Withdraw(uint notice);
}
