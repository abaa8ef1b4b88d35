namespace Zentor.Game.Rules;

/// <summary>One price of an upgrade.</summary>
/// <param name="itemMax">How many the player has, once that was looked up.</param>
public sealed record ZGiveCostItem(long ID, long Number, int itemMax);
