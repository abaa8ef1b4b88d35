using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>A pilot in a grid. Without data it is the empty cell at the beginning, to choose none.</summary>
public sealed class ZPilotGridItemData : ZUnitGridItemData<ZPilotGridItemData>
{
    public ZPilotData? Data { get; set => Set(ref field, value); }

    public bool IsUpgradable { get; set => Set(ref field, value); }

    public bool NotJoined { get; set => Set(ref field, value); }

    public override bool IsEmpty => Data == null;

    public override bool IsLast => NotJoined;
}
