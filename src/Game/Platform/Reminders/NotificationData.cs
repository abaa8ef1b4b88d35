namespace Zentor.Game.Platform;

/// <summary>Something that a player who has turned to other things may want to come back for.</summary>
/// <param name="Due">In UTC.</param>
public sealed record NotificationData(string Title, string Message, DateTime Due);
