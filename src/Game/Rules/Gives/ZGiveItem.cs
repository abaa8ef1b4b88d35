namespace Zentor.Game.Rules;

/// <summary>An item that a reward may give.</summary>
/// <param name="ItemID">Design id; 0 for any item that matches a filter.</param>
public readonly record struct ZGiveItem(long ItemID, ZGiveNumberMethod GiveNumberMethod, long Prob);
