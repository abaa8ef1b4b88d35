/*
 * Installs a component from a player's stack in one part of an aircraft. The checks go from
 * ownership over range and fit to free room and stock, and changes follow only when all have
 * passed. The slots are decoded from the aircraft's SlotPData, so an added component counts only
 * once SetSlots has written them back.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Fills the next free slot of a component's rarity.</summary>
public sealed class AirplaneSlotInHandler(AllDataSheet design, Parts parts, Items items, Deeds deeds)
    : IPlayerHandler<NetAirplaneSlotIn, NetAirplaneSlotInAck>
{
    public RESULT Handle(Player player, NetAirplaneSlotIn request, ref NetAirplaneSlotInAck ack)
    {
        if (player.Find<AirplaneEntity>(request.AirplaneEntityID) is not { } aircraft
            || player.Find<ItemEntity>(request.ItemUse) is not { } stack)
        {
            return RESULT.ERROR_INVALID_ENTITY;
        }

        // Lv counts from 1, and levels that the part hasn't reached stay closed.
        if (request.EquipType is < 0 or >= EAirplaneEquipmentType.EAirplaneEquipmentTypeMax
            || request.Lv < 1 || request.Lv > aircraft.LevelOf(request.EquipType))
        {
            return RESULT.ERROR_OUT_OF_RANGE;
        }

        Airplane row = parts.RowOf(aircraft);
        // WeaponCategory runs one ahead of EquipType: part 0 takes category 1.
        if (design.Items.GetValueOrDefault(stack.Template) is not { Type: ItemType.Components } component
            || component.Series != row.Series || (int)component.WeaponCategory != (int)request.EquipType + 1)
        {
            return RESULT.ERROR_NOT_MATCH;
        }

        SlotList? room = row.TrackOf(request.EquipType)[request.Lv - 1].Slot;
        // A level without slots, or a rarity other than these three, gives 0 and so fails the
        // count check below.
        long count = component.Rarity switch { Rarity.Common => room?.C, Rarity.Rare => room?.R, Rarity.Epic => room?.E, _ => 0 } ?? 0;
        AirplaneSlots slots = Parts.SlotsOf(aircraft);
        IList<long> installed = Parts.Installed(slots, request.EquipType, request.Lv, component.Rarity);
        if (installed.Count >= count)
            return RESULT.ERROR_OUT_OF_RANGE;
        int needed = parts.ItemsPerSlot(row);
        if (stack.Count < needed)
            return RESULT.ERROR_SHORT_OF_RESOURCE;

        // One id is stored however many items the slot takes: at 5 per slot, the stack loses 5 and
        // the list gains 1.
        installed.Add(stack.Template);
        Parts.SetSlots(aircraft, slots);
        items.TakeFromStack(player, stack, needed);
        deeds.Add(player, MissisonConditionType.MinstallComponents, 1);
        ack = ack with { AirplaneEntityID = aircraft.SerialNumber };
        return RESULT.SUCCEED;
    }
}
