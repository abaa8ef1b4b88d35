using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>What a grid shows of one pilot. Without data it is the empty cell that pickers put first.</summary>
public sealed class ZPilotGridItemData : ZTesselGridItemData<ZPilotGridItemData>
{
    public int Index { get; set => Set(ref field, value); }

    public ZPilotData? Data { get; set => Set(ref field, value); }

    public bool IsSelected { get; set => Set(ref field, value); }

    public bool IsEquipped { get; set => Set(ref field, value); }

    public string UserName { get; set => Set(ref field, value); } = "";

    public bool IsDeployed { get; set => Set(ref field, value); }

    public bool IsUpgradable { get; set => Set(ref field, value); }

    public bool NotJoined { get; set => Set(ref field, value); }

    public string HighlightNodeName { get; set => Set(ref field, value); } = "";
}
