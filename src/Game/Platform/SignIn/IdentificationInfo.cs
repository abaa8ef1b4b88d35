namespace Zentor.Game.Platform;

/// <summary>Who is signed in: the name to show and the account's id as the servers know it.</summary>
public readonly record struct IdentificationInfo(string UserName, string UserID);
