using Zentor.Design;
using Zentor.Game.Ui;
using Zentor.Networking;
using Kind = Zentor.Networking.EAirplaneEquipmentType;

namespace Zentor.Game.Rules;

// Components in the slots that each level of a part opens.
public sealed partial class ZAircraftData
{
    /// <summary>Items of all installed components. An item that is installed several times is listed as often.</summary>
    public List<long> EquippedParts
    {
        get
        {
            var parts = new List<long>();
            if (Entity == null || string.IsNullOrEmpty(Entity.SlotPData))
                return parts;
            AirplaneSlots slots = Entity.GetParsedAirplaneSlots();
            foreach (Kind kind in Parts)
                AddPartToList(parts, slots.SlotsOf(kind));
            return parts;
        }
    }

    /// <summary>0 in a preview.</summary>
    public double GetEnhancementSlotCurrentBoostValue(Kind kind) =>
        Entity == null ? 0 : ZUtility.GetEnhancementSlotCurrentBoostValue(Entity, kind);

    /// <summary>What a part would gain if all slots of all levels were filled.</summary>
    public double GetEnhancementSlotMaxBoostValue(Kind kind)
    {
        EquipmentSlot slots = default;
        foreach (EquipmentLV level in Design.TrackOf(kind))
            if (level.Slot is { } open)
                slots = new EquipmentSlot(slots.Common + open.C, slots.Rare + open.R, slots.Epic + open.E);
        return ZUtility.ComponentsOf(Design.Series, (WeaponCategory)((int)kind + 1))
            .Sum(row =>
                row.Value.Value * row.Value.Rarity switch { Rarity.Common => slots.Common, Rarity.Rare => slots.Rare, _ => slots.Epic });
    }

    public long GetAllSlotCount(Kind kind, int level) => ZUtility.GetEquipmentSlotCount(Design.TrackOf(kind), level - 1)?.Total ?? 0;

    public long GetFilledSLotCount(Kind kind, int level)
    {
        if (Entity == null)
            return 0;
        IList<LevelSlot> levels = Entity.GetParsedAirplaneSlots().SlotsOf(kind);
        return level >= 1 && level <= levels.Count && levels[level - 1] is var slot
            ? slot.Common.Count + slot.Rare.Count + slot.Epic.Count : 0;
    }

    /// <summary>True when a part can be upgraded to this level. Otherwise the hint names the part that must be upgraded first.</summary>
    public bool IsEquipmentUnlocked(Kind kind, int level, out string hint)
    {
        hint = "";
        if (level <= 1)
            return true;
        if (GetEquipmentDesignData(kind, level - 1) is not { } below)
            return false;
        if (below.UpgradePrecondition.Count == 0)
            return true;
        HashSet<long> reached = [.. Parts.SelectMany(GetPreConditions)];
        if (below.UpgradePrecondition.Any(reached.Contains))
            return true;
        if (below.UpgradePrecondition.FirstOrDefault(id => id != 0) is not 0 and var first
            && ZentorDocument.Instance!.Equipments.TryGetValue(first, out Equipment? needed))
        {
            hint = LocalizationManager.Format(ZDefine.LOCALIZATION_EQUIPMENT_UNLOCK_HINT,
                ZUtility.GetEquipmentCategoryName((int)needed.Category - 1), needed.LV);
        }

        return false;
    }

    private static void AddPartToList(List<long> parts, IEnumerable<LevelSlot> levels)
    {
        foreach (LevelSlot slot in levels)
        {
            parts.AddRange(slot.Common);
            parts.AddRange(slot.Rare);
            parts.AddRange(slot.Epic);
        }
    }
}
