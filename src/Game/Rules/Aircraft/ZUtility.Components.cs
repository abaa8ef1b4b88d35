using Zentor.Core;
using Zentor.Design;
using Zentor.Networking;
using Kind = Zentor.Networking.EAirplaneEquipmentType;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>What the installed components add to a part, as a multiple of its value at the first level.</summary>
    public static double GetEnhancementSlotCurrentBoostValue(AirplaneEntity entity, Kind kind) =>
        (int)kind is >= 0 and < ZAircraftComponents.MAX_EQUIPMENT and var part ? ZAircraftComponents.Assign(entity)!.Bonus[part].Total : 0;

    /// <summary>The slots that a level opens; null when the part has no such level.</summary>
    /// <param name="levelIndex">From 0.</param>
    public static EquipmentSlot? GetAircraftEquipmentSlotCount(long aircraftDesignID, int levelIndex, int kind) =>
        GetEquipmentSlotCount(Row(Sheets.Airplanes, aircraftDesignID, "Airplane").TrackOf((Kind)kind), levelIndex);

    /// <inheritdoc cref="GetAircraftEquipmentSlotCount"/>
    public static EquipmentSlot? GetEquipmentSlotCount(IList<EquipmentLV> track, int levelIndex) =>
        levelIndex < 0 || levelIndex >= track.Count ? null
        : track[levelIndex].Slot is { } slots ? new EquipmentSlot(slots.C, slots.R, slots.E)
        : new EquipmentSlot();

    /// <summary>What one component of each rarity adds to a part of an aircraft.</summary>
    /// <param name="IsBonus">False for the price in stones of taking it out.</param>
    public static EquipmentSlotBonus? GetAircraftEquipmentSlotBonus(long aircraftDesignID, long kind, bool IsBonus)
    {
        Airplane design = Row(Sheets.Airplanes, aircraftDesignID, "Airplane");
        if (kind is >= 0 and < ZAircraftComponents.MAX_EQUIPMENT)
            return GetEquipmentItemBonus(design.Series, (WeaponCategory)(kind + 1), IsBonus);
        Log.Error($"AircraftEquipmentType is null{kind}");
        return null;
    }

    /// <inheritdoc cref="GetAircraftEquipmentSlotBonus"/>
    public static EquipmentSlotBonus? GetEquipmentItemBonus(string? series, WeaponCategory category, bool IsBonus)
    {
        if (string.IsNullOrEmpty(series))
            return null;
        var bonus = new EquipmentSlotBonus();
        foreach ((_, Item item) in ComponentsOf(series, category))
        {
            double value = IsBonus ? item.Value : item.UnloadStone;
            bonus = item.Rarity switch
            {
                Rarity.Common => bonus with { Common = value },
                Rarity.Rare => bonus with { Rare = value },
                _ => bonus with { Epic = value },
            };
        }

        return bonus;
    }

    /// <inheritdoc cref="GetAircraftEquipmentSlotBonus"/>
    public static double GetEquipmentItemBonus(long componentID, bool IsBonus) =>
        componentID < 1 ? 0 : Row(Sheets.Items, componentID, "component") is var item && IsBonus ? item.Value : item.UnloadStone;

    /// <summary>The component of each rarity that fits a part of an aircraft.</summary>
    public static EquipmentSlot? GetAircraftEquipmentSlotID(long aircraftDesignID, int kind)
    {
        Airplane design = Row(Sheets.Airplanes, aircraftDesignID, "Airplane");
        return kind is >= 0 and < ZAircraftComponents.MAX_EQUIPMENT
            ? GetEquipmentItemDesignID(design.Series, (WeaponCategory)(kind + 1)) : null;
    }

    /// <inheritdoc cref="GetAircraftEquipmentSlotID"/>
    public static EquipmentSlot? GetEquipmentItemDesignID(string? series, WeaponCategory category)
    {
        if (string.IsNullOrEmpty(series))
            return null;
        var ids = new EquipmentSlot();
        foreach ((long id, Item item) in ComponentsOf(series, category))
            ids = item.Rarity switch
            {
                Rarity.Common => ids with { Common = id },
                Rarity.Rare => ids with { Rare = id },
                _ => ids with { Epic = id },
            };
        return ids;
    }

    internal static IEnumerable<KeyValuePair<long, Item>> ComponentsOf(string series, WeaponCategory category) =>
        Sheets.Items.Where(row =>
            row.Value.Type == ItemType.Components && row.Value.Series == series && row.Value.WeaponCategory == category
            && row.Value.Rarity is Rarity.Common or Rarity.Rare or Rarity.Epic);
}
