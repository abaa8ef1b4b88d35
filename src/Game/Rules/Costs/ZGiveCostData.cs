namespace Zentor.Game.Rules;

/// <summary>What something costs or gives back.</summary>
public sealed class ZGiveCostData
{
    /// <summary>Amounts by item, in the order of the design data. Coins and stones stand under their item ids.</summary>
    public readonly OrderedDictionary<long, long> Item = [];
}
