namespace Zentor.Game.Platform;

/// <summary>The signed-in account: the name to show, and the id under which the servers know it.</summary>
public readonly record struct IdentificationInfo(string UserName, string UserID);
