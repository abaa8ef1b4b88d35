using Zentor.Game.Rules;

namespace Zentor.Game.Windows;

/// <summary>An aircraft in a grid. Without data it is the empty cell at the beginning, to choose none.</summary>
public sealed class ZAircraftGridItemData : ZUnitGridItemData<ZAircraftGridItemData>
{
    public ZAircraftData? Data { get; set => Set(ref field, value); }

    public bool IsTierNotMatch { get; set => Set(ref field, value); }

    public bool ShowOwnedAmount { get; set => Set(ref field, value); }

    public int OwnedCount { get; set => Set(ref field, value); }

    public bool ShowNotOwned { get; set => Set(ref field, value); }

    public bool HasPart { get; set => Set(ref field, value); }

    public bool HasEquipment { get; set => Set(ref field, value); }

    public string HighlightNodeNameNew { get; set => Set(ref field, value); } = "";

    public override bool IsEmpty => Data == null;

    public override bool IsLast => IsTierNotMatch;
}
