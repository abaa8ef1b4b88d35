namespace Zentor.Game.Rules;

/// <summary>Items that something costs or gives back.</summary>
public sealed class ZGiveCostData
{
    /// <summary>Amounts by item, in the order of the design data. Coins and stones have items, too.</summary>
    public readonly OrderedDictionary<long, long> Item = [];
}
