using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>What a grid shows of one aircraft or pilot.</summary>
public abstract class ZUnitGridItemData<TSelf> : ZTesselGridItemData<TSelf> where TSelf : ZUnitGridItemData<TSelf>
{
    /// <summary>Where it stands in the sorted list.</summary>
    public int Index { get; set => Set(ref field, value); }

    public bool IsEquipped { get; set => Set(ref field, value); }

    /// <summary>Who flies it in a fleet.</summary>
    public string UserName { get; set => Set(ref field, value); } = "";

    public bool IsDeployed { get; set => Set(ref field, value); }

    /// <summary>Out on an errand, and still there for the fleet.</summary>
    public bool IsAway { get; set => Set(ref field, value); }

    public string HighlightNodeName { get; set => Set(ref field, value); } = "";

    /// <summary>The empty cell that pickers put first.</summary>
    public abstract bool IsEmpty { get; }

    /// <summary>Whether it stands behind all others, as it can't be taken.</summary>
    public abstract bool IsLast { get; }
}
