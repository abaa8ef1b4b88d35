using Zentor.Design;
using Zentor.Game.Rules;
using Zentor.Networking;
using Kind = Zentor.Networking.EAirplaneEquipmentType;

namespace Zentor.Game.Windows;

// Marks for aircraft that can be improved now.
public sealed partial class UIHangarMainMenuHomePage
{
    private const int LastLevel = 6;

    /// <summary>Components by series and part, cached because the list can have 1,000 aircraft.</summary>
    private readonly Dictionary<(string Series, Kind Part), EquipmentSlot> _insertableComponentTable = [];

    private void Mark(ZAircraftGridItemData item)
    {
        item.HasPart = CheckHasPart(item.Data);
        item.HasEquipment = CheckHasEquipment(item.Data);
    }

    /// <summary>True when the player has a component for an empty slot.</summary>
    private bool CheckHasPart(ZAircraftData? aircraft)
    {
        if (aircraft?.Entity == null || ZAircraftComponents.Assign(aircraft.Entity) is not { } installed)
            return false;
        long needed = Math.Max(ZUtility.GetRequiredComponentAmountByTier(aircraft.Design.Tier), 1);
        foreach (Kind part in ZAircraftData.Parts)
        {
            EquipmentSlot fitting = GetInsertableComponent(aircraft.Design.Series, part);
            bool common = Owns(fitting.Common), rare = Owns(fitting.Rare), epic = Owns(fitting.Epic);
            if (!common && !rare && !epic)
                continue;
            for (int level = aircraft.GetEquipmentLevel(part) - 1; level >= 0; level--)
            {
                if (ZUtility.GetEquipmentSlotCount(aircraft.Design.TrackOf(part), level) is not { } open)
                    continue;
                EquipmentSlot filled = installed.Data[level, (int)part];
                if (common && filled.Common < open.Common || rare && filled.Rare < open.Rare || epic && filled.Epic < open.Epic)
                    return true;
            }
        }

        return false;

        bool Owns(long component) => component != 0 && ZItemManager.Instance!.GetOwnedItemCount(component) >= needed;
    }

    /// <summary>True when a part can be upgraded to its last level now, which requires a rare item.</summary>
    private static bool CheckHasEquipment(ZAircraftData? aircraft) => aircraft != null && ZAircraftData.Parts.Any(part =>
        aircraft.GetEquipmentLevel(part) is >= LastLevel - 1 and var level
        && aircraft.GetEquipmentLvInfo(part, level) is { UR: not 0 } info
        && ZUtility.GetGiveCostData(info.UR)?.Item is { Count: > 0 } items
        && ZItemManager.Instance!.GetOwnedItemCount(items.First().Key) >= items.First().Value);

    private EquipmentSlot GetInsertableComponent(string series, Kind part)
    {
        if (!_insertableComponentTable.TryGetValue((series, part), out EquipmentSlot found))
            _insertableComponentTable[(series, part)] = found =
                ZUtility.GetEquipmentItemDesignID(series, (WeaponCategory)((int)part + 1)) ?? default;
        return found;
    }
}
