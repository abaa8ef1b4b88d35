/*
 * Turns an aircraft entity's parsed slots into counts, item ids and bonuses for each part. Assign
 * walks the parts and, within each, the levels upwards, filling a new AircraftComponents on every
 * call. Bonuses come last because they need the totals and ids that the levels build up.
 */
using Zentor.Design;
using Zentor.Networking;
using Kind = Zentor.Networking.EAirplaneEquipmentType;

namespace Zentor.Game.Rules;

/// <summary>Reads which components are installed in an aircraft.</summary>
public static class ZAircraftComponents
{
    public const int MAX_LEVEL = 6;
    public const int MAX_EQUIPMENT = 6;

    public static AircraftComponents? Assign(AirplaneEntity? entity)
    {
        if (entity == null)
            return null;
        var found = new AircraftComponents();
        AirplaneSlots slots = entity.GetParsedAirplaneSlots();
        for (int kind = 0; kind < MAX_EQUIPMENT; kind++)
        {
            IList<LevelSlot> levels = slots.SlotsOf((Kind)kind);
            // A reference into the array, like id below, so assigning to it updates found itself.
            ref EquipmentSlot count = ref found.Count[kind];
            ref EquipmentSlot id = ref found.ComponentID[kind];
            for (int level = 0; level < Math.Min(levels.Count, MAX_LEVEL); level++)
            {
                LevelSlot slot = levels[level];
                var filled = new EquipmentSlot(slot.Common.Count, slot.Rare.Count, slot.Epic.Count);
                found.Data[level, kind] = filled;
                count = new EquipmentSlot(count.Common + filled.Common, count.Rare + filled.Rare, count.Epic + filled.Epic);
                // An empty list keeps the id from a lower level: with common item 7 at level 1 and
                // none at level 2, it stays 7.
                id = new EquipmentSlot(
                    slot.Common.LastOrDefault(id.Common), slot.Rare.LastOrDefault(id.Rare), slot.Epic.LastOrDefault(id.Epic));
            }

            // The one id kept for a rarity sets the bonus of all its components.
            if (count.Total > 0)
                found.Bonus[kind] = new EquipmentSlotBonus(
                    ZUtility.GetEquipmentItemBonus(id.Common, true) * count.Common,
                    ZUtility.GetEquipmentItemBonus(id.Rare, true) * count.Rare,
                    ZUtility.GetEquipmentItemBonus(id.Epic, true) * count.Epic);
        }

        return found;
    }
}
