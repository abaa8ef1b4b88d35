/*
 * Raises one piece of the player's special equipment by a level, paid through Upgrades with the
 * first upgrade entry of its template.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class SpecialEquipmentUpgradeHandler(AllDataSheet design, Upgrades upgrades, Deeds deeds)
    : IPlayerHandler<NetSpecialEquipmentUpgrade, NetSpecialEquipmentUpgradeAck>
{
    public RESULT Handle(Player player, NetSpecialEquipmentUpgrade request, ref NetSpecialEquipmentUpgradeAck ack)
    {
        if (player.Find<SpecialEquipmentEntity>(request.SpecialEquipmentID) is not { } equipment)
            return RESULT.ERROR_INVALID_ENTITY;
        RESULT bought = upgrades.Buy(
            player, design.SpecialEquipments.GetValueOrDefault(equipment.Template)?.UpgradeSkill.FirstOrDefault(), equipment.Lv);
        if (bought != RESULT.SUCCEED)
            return bought;
        equipment.Lv++;
        // The same condition that battle item upgrades count for, so both advance the same
        // missions.
        deeds.Add(player, MissisonConditionType.MtechnologyItem, 1);
        return RESULT.SUCCEED;
    }
}
