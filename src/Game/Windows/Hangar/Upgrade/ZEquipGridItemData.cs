using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>A level of a part in the window for upgrades, with the actions of its buttons.</summary>
public sealed class ZEquipGridItemData : ZTesselGridItemData<ZEquipGridItemData>
{
    public int Index { get; set => Set(ref field, value); }

    /// <summary>From 1.</summary>
    public int Level { get; set => Set(ref field, value); }

    public EAirplaneEquipmentType EquipType { get; set => Set(ref field, value); }

    public ZAircraftData? AircraftData { get; set => Set(ref field, value); }

    public Action<UIEquipTesselItem>? BtnUpgradeCoinOnClickAction { get; init; }

    public Action<UIEquipTesselItem>? BtnUpgradeStoneOnClickAction { get; init; }

    public Action<UIEquipTesselItem>? BtnUpgradeItemOnClickAction { get; init; }

    public Action<UIEquipTesselItem>? BtnSpeedUpOnClickAction { get; init; }

    public Action<UIEquipTesselItem>? BtnCompleteOnClickAction { get; init; }

    public Action? BtnNextLevelOnClickAction { get; init; }

    /// <summary>Called with the slot's number and all slots of the level.</summary>
    public Action<int, UIComponentsItem[]>? BtnComponentOnClickAction { get; init; }

    public Action<UIComponentsItem[]>? BtnAutoInstallCompontentsOnClickAction { get; init; }

    public Action<UIComponentsItem[]>? BtnAutoInstallCompontentsFullyOnClickAction { get; init; }
}
