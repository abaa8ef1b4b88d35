namespace Zentor.Game.Rules;

/// <summary>One thing that a package holds.</summary>
/// <param name="Category">The sheet in which it stands.</param>
public sealed record ZGiveReceivableItem(string Category, long DesignID, int Amount);
