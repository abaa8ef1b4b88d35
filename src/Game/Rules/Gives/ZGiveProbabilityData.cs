namespace Zentor.Game.Rules;

/// <summary>One group of things that a draw can bring, with its share.</summary>
public sealed class ZGiveProbabilityData
{
    /// <summary>The sheet in which they stand.</summary>
    public string Category = "";

    public double Weight;

    /// <summary>Of all groups together.</summary>
    public double TotalWeight;

    /// <summary>0 for what is no aircraft.</summary>
    public int AircraftStarValue;

    // Of items.
    public string? ItemType;
    public string? ItemRarity;

    /// <summary>How many of a thing come at once.</summary>
    public int Amount;

    /// <summary>All that the group may bring; one as likely as the other, unless its odds are raised.</summary>
    public long[] Members = [];
}
