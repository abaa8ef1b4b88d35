using Zentor.Design;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>The free slots of an aircraft and the player's components for them, at the time when this object was created.</summary>
internal sealed class AircraftSlots(ZAircraftData aircraft)
{
    /// <summary>A free slot.</summary>
    public sealed record Free(EAirplaneEquipmentType Part, int Level, int Place, Rarity Rarity);

    private readonly Dictionary<long, ZItemData> _owned = ZUtility.GetOwnedItemByType(ItemType.Components)
        .GroupBy(item => item.DesignID).ToDictionary(items => items.Key, items => items.First());

    private readonly AirplaneSlots _installed = aircraft.Entity?.GetParsedAirplaneSlots() ?? new AirplaneSlots();

    /// <summary>Number of equal components for one slot.</summary>
    public long Required { get; } = ZUtility.GetRequiredComponentsByTier(aircraft.Design.Tier);

    /// <summary>Rarity of a slot by its number, and its index among the slots of that rarity.</summary>
    public static (Rarity Rarity, int Place) At(EquipmentSlot counts, int slot) =>
        slot < counts.Common ? (Rarity.Common, slot)
        : slot < counts.Common + counts.Rare ? (Rarity.Rare, slot - (int)counts.Common)
        : (Rarity.Epic, slot - (int)(counts.Common + counts.Rare));

    public static IList<long> ListOf(LevelSlot level, Rarity rarity) =>
        rarity switch { Rarity.Common => level.Common, Rarity.Rare => level.Rare, _ => level.Epic };

    public static long Of(EquipmentSlot slots, Rarity rarity) =>
        rarity switch { Rarity.Common => slots.Common, Rarity.Rare => slots.Rare, Rarity.Epic => slots.Epic, _ => 0 };

    public static double Of(EquipmentSlotBonus slots, Rarity rarity) =>
        rarity switch { Rarity.Common => slots.Common, Rarity.Rare => slots.Rare, Rarity.Epic => slots.Epic, _ => 0 };

    /// <summary>Number of the component that fits; 0 for none.</summary>
    public long ComponentOf(EAirplaneEquipmentType part, Rarity rarity) =>
        ZUtility.GetAircraftEquipmentSlotID(aircraft.DesignID, (int)part) is { } ids ? Of(ids, rarity) : 0;

    /// <summary>The player's stack of the component; null for none.</summary>
    public ZItemData? Owned(long component) => _owned.GetValueOrDefault(component);

    /// <summary>Number of slots that the player's components would fill.</summary>
    public long Fillable(EAirplaneEquipmentType part, Rarity rarity) =>
        Owned(ComponentOf(part, rarity)) is { } owned ? owned.Count / Required : 0;

    /// <summary>The free slots of a level that the player's components can fill.</summary>
    public IEnumerable<Free> FreeAndFillable(EAirplaneEquipmentType part, int level)
    {
        if (level > aircraft.GetEquipmentLevel(part)
            || ZUtility.GetAircraftEquipmentSlotCount(aircraft.DesignID, level - 1, (int)part) is not { } counts)
        {
            yield break;
        }

        IList<LevelSlot> levels = _installed.SlotsOf(part);
        for (int i = 0; i < counts.Total; i++)
        {
            (Rarity rarity, int place) = At(counts, i);
            if ((level > levels.Count || place >= ListOf(levels[level - 1], rarity).Count) && Fillable(part, rarity) > 0)
                yield return new Free(part, level, i, rarity);
        }
    }

    public IEnumerable<Free> AllFreeAndFillable() =>
        from part in Enumerable.Range(0, ZAircraftComponents.MAX_EQUIPMENT)
        from level in Enumerable.Range(UIHangarAircraftUpgradeWindow.EQUIP_MIN_LEVEL, UIHangarAircraftUpgradeWindow.EQUIP_MAX_LEVEL)
        from slot in FreeAndFillable((EAirplaneEquipmentType)part, level)
        select slot;
}
