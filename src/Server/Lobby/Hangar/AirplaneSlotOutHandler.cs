/*
 * Takes one component out of an aircraft's part and returns it to the player's items, for a price
 * in stones. As with installing, the slots are decoded from the aircraft, changed and then written
 * back with SetSlots.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Takes a component out again, for stones.</summary>
public sealed class AirplaneSlotOutHandler(AllDataSheet design, Parts parts, Items items)
    : IPlayerHandler<NetAirplaneSlotOut, NetAirplaneSlotOutAck>
{
    public RESULT Handle(Player player, NetAirplaneSlotOut request, ref NetAirplaneSlotOutAck ack)
    {
        if (player.Find<AirplaneEntity>(request.AirplaneEntityID) is not { } aircraft)
            return RESULT.ERROR_INVALID_ENTITY;
        // The rarity must be checked here, because Parts.Installed treats anything but Common and
        // Rare as Epic.
        if (request.EquipType is < 0 or >= EAirplaneEquipmentType.EAirplaneEquipmentTypeMax
            || request.Lv < 1 || request.Lv > aircraft.LevelOf(request.EquipType)
            || request.rarity is < (int)Rarity.Common or > (int)Rarity.Epic)
        {
            return RESULT.ERROR_OUT_OF_RANGE;
        }

        AirplaneSlots slots = Parts.SlotsOf(aircraft);
        IList<long> installed = Parts.Installed(slots, request.EquipType, request.Lv, (Rarity)request.rarity);
        // Index is the position within this level and rarity. Later entries move down by one after
        // a removal.
        if (request.Index < 0 || request.Index >= installed.Count)
            return RESULT.ERROR_OUT_OF_RANGE;
        long component = installed[request.Index];
        // A component that the sheet doesn't list comes out for 0 stones.
        int price = (int)(design.Items.GetValueOrDefault(component)?.UnloadStone ?? 0);
        if (items.Held(player, ZDefine.ITEM_STONE) < price)
            return RESULT.ERROR_SHORT_OF_RESOURCE;

        items.Take(player, ZDefine.ITEM_STONE, price);
        installed.RemoveAt(request.Index);
        Parts.SetSlots(aircraft, slots);
        // The slot held a single id for the whole set, so the set is given back: 5 items at 5 per
        // slot.
        items.Give(player, component, parts.ItemsPerSlot(parts.RowOf(aircraft)));
        ack = ack with { AirplaneEntityID = aircraft.SerialNumber };
        return RESULT.SUCCEED;
    }
}
