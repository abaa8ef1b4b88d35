namespace Zentor.Game.Rules;

/// <summary>One price of an upgrade.</summary>
/// <param name="itemMax">Number of the items that the player has, once it was set.</param>
public sealed record ZGiveCostItem(long ID, long Number, int itemMax);
