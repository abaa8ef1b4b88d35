using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Base of aircraft and pilots in a grid.</summary>
public abstract class ZUnitGridItemData<TSelf> : ZTesselGridItemData<TSelf> where TSelf : ZUnitGridItemData<TSelf>
{
    /// <summary>Index in the sorted list.</summary>
    public int Index { get; set => Set(ref field, value); }

    public bool IsEquipped { get; set => Set(ref field, value); }

    /// <summary>Name of its place in a fleet.</summary>
    public string UserName { get; set => Set(ref field, value); } = "";

    public bool IsDeployed { get; set => Set(ref field, value); }

    /// <summary>True while it is on a dispatch mission. It can still fly in the fleet.</summary>
    public bool IsAway { get; set => Set(ref field, value); }

    public string HighlightNodeName { get; set => Set(ref field, value); } = "";

    /// <summary>True for the empty cell at the beginning.</summary>
    public abstract bool IsEmpty { get; }

    /// <summary>True for an item that can't be chosen. It comes after all others.</summary>
    public abstract bool IsLast { get; }
}
