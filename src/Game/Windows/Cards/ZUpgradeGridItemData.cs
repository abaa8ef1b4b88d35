using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>What a grid shows of one thing that is raised level by level. Without data it is the empty cell that pickers put first.</summary>
public abstract class ZUpgradeGridItemData<TSelf, TData> : ZTesselGridItemData<TSelf>
    where TSelf : ZUpgradeGridItemData<TSelf, TData>
    where TData : ZUpgradeData
{
    public TData? Data { get; set => Set(ref field, value); }

    public bool IsEquipped { get; set => Set(ref field, value); }

    /// <summary>The other place that has it.</summary>
    public string UserName { get; set => Set(ref field, value); } = "";
}
