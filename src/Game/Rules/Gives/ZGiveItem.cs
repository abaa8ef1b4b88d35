namespace Zentor.Game.Rules;

/// <summary>One thing that may be given.</summary>
/// <param name="ItemID">0 for whatever fits a filter.</param>
public readonly record struct ZGiveItem(long ItemID, ZGiveNumberMethod GiveNumberMethod, long Prob);
