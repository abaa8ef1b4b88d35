using Zentor.Design;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Windows;

/// <summary>Which slots of an aircraft are free, and what the player has to fill them, as of when this was made.</summary>
internal sealed class AircraftSlots(ZAircraftData aircraft)
{
    /// <summary>One slot, and the stack that fills it.</summary>
    public sealed record Free(EAirplaneEquipmentType Part, int Level, int Place, Rarity Rarity);

    private readonly Dictionary<long, ZItemData> _owned = ZUtility.GetOwnedItemByType(ItemType.Components).GroupBy(item => item.DesignID).ToDictionary(items => items.Key, items => items.First());

    private readonly AirplaneSlots _installed = aircraft.Entity?.GetParsedAirplaneSlots() ?? new AirplaneSlots();

    /// <summary>So many equal components fill one slot.</summary>
    public long Required { get; } = ZUtility.GetRequiredComponentsByTier(aircraft.Design.Tier);

    /// <summary>The rarity of a slot by its number, and the how many-th of its rarity it is.</summary>
    public static (Rarity Rarity, int Place) At(EquipmentSlot counts, int slot) =>
        slot < counts.Common ? (Rarity.Common, slot)
        : slot < counts.Common + counts.Rare ? (Rarity.Rare, slot - (int)counts.Common)
        : (Rarity.Epic, slot - (int)(counts.Common + counts.Rare));

    public static IList<long> ListOf(LevelSlot level, Rarity rarity) => rarity switch { Rarity.Common => level.Common, Rarity.Rare => level.Rare, _ => level.Epic };

    public static long Of(EquipmentSlot slots, Rarity rarity) => rarity switch { Rarity.Common => slots.Common, Rarity.Rare => slots.Rare, Rarity.Epic => slots.Epic, _ => 0 };

    public static double Of(EquipmentSlotBonus slots, Rarity rarity) => rarity switch { Rarity.Common => slots.Common, Rarity.Rare => slots.Rare, Rarity.Epic => slots.Epic, _ => 0 };

    /// <summary>The component that fits; 0 when there is none.</summary>
    public long ComponentOf(EAirplaneEquipmentType part, Rarity rarity) =>
        ZUtility.GetAircraftEquipmentSlotID(aircraft.DesignID, (int)part) is { } ids ? Of(ids, rarity) : 0;

    /// <summary>Null when the player has none.</summary>
    public ZItemData? Owned(long component) => _owned.GetValueOrDefault(component);

    /// <summary>How many slots the player's components would fill.</summary>
    public long Fillable(EAirplaneEquipmentType part, Rarity rarity) => Owned(ComponentOf(part, rarity)) is { } owned ? owned.Count / Required : 0;

    /// <summary>Slots of a level that is reached, which are free and for which there is enough.</summary>
    public IEnumerable<Free> FreeAndFillable(EAirplaneEquipmentType part, int level)
    {
        if (level > aircraft.GetEquipmentLevel(part) || ZUtility.GetAircraftEquipmentSlotCount(aircraft.DesignID, level - 1, (int)part) is not { } counts)
            yield break;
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
