/*
 * Raises one of a pilot's two skills by a level once Upgrades.Buy has succeeded; any other result
 * of Buy goes back to the client as it is. Pilots at star 0 are refused.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class WingmanSkillUpgradeHandler(AllDataSheet design, Upgrades upgrades, Deeds deeds)
    : IPlayerHandler<NetWingmanSkillUpgrade, NetWingmanSkillUpgradeAck>
{
    public RESULT Handle(Player player, NetWingmanSkillUpgrade request, ref NetWingmanSkillUpgradeAck ack)
    {
        if (player.Find<WingmanEntity>(request.WingmanID) is not { Star: > 0 } pilot)
            return RESULT.ERROR_INVALID_ENTITY;
        if (request.SkillIndex is not (0 or 1))
            return RESULT.ERROR_OUT_OF_RANGE;
        // Buy gets the level before the raise. A missing design row or skill entry doesn't throw
        // here but passes on a default value, so Buy decides the outcome.
        RESULT bought = upgrades.Buy(
            player, design.Wingmen.GetValueOrDefault(pilot.Template)?.UpgradeSkill.ElementAtOrDefault(request.SkillIndex),
            request.SkillIndex == 0 ? pilot.SLv1 : pilot.SLv2);
        if (bought != RESULT.SUCCEED)
            return bought;
        if (request.SkillIndex == 0)
            pilot.SLv1++;
        else
            pilot.SLv2++;
        deeds.Add(player, MissisonConditionType.MwingmenSkill, 1);
        return RESULT.SUCCEED;
    }
}
