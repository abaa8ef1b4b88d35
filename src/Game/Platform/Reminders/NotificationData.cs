namespace Zentor.Game.Platform;

/// <summary>A reminder for a player who is using another program.</summary>
/// <param name="Due">Time of the reminder, in UTC.</param>
/// <param name="Source">The method that has created it, for the log.</param>
public sealed record NotificationData(string Title, string Message, DateTime Due, string Source = "");
