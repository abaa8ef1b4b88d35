namespace Zentor.Game.Rules;

/// <summary>One group of items that a draw can give, with its probability.</summary>
public sealed class ZGiveProbabilityData
{
    /// <summary>Name of the sheet that contains the items.</summary>
    public string Category = "";

    public double Weight;

    /// <summary>Sum of the weights of all groups.</summary>
    public double TotalWeight;

    /// <summary>Stars of an aircraft; 0 for other items.</summary>
    public int AircraftStarValue;

    // Only for items.
    public string? ItemType;
    public string? ItemRarity;

    /// <summary>Number of items that are given at once.</summary>
    public int Amount;

    /// <summary>All items of the group. They have the same probability, except those with a raised one.</summary>
    public long[] Members = [];
}
