using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>Base of things with levels in a grid. Without data it is the empty cell at the beginning, to choose none.</summary>
public abstract class ZUpgradeGridItemData<TSelf, TData> : ZTesselGridItemData<TSelf>
    where TSelf : ZUpgradeGridItemData<TSelf, TData>
    where TData : ZUpgradeData
{
    public TData? Data { get; set => Set(ref field, value); }

    public bool IsEquipped { get; set => Set(ref field, value); }

    /// <summary>Name of another place that uses it.</summary>
    public string UserName { get; set => Set(ref field, value); } = "";
}
