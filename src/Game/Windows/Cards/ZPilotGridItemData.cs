using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>What a grid shows of one pilot. Without data it is the empty cell that pickers put first.</summary>
public sealed class ZPilotGridItemData : ZUnitGridItemData<ZPilotGridItemData>
{
    public ZPilotData? Data { get; set => Set(ref field, value); }

    public bool IsUpgradable { get; set => Set(ref field, value); }

    public bool NotJoined { get; set => Set(ref field, value); }

    public override bool IsEmpty => Data == null;

    public override bool IsLast => NotJoined;
}
