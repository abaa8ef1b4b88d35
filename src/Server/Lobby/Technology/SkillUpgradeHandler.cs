/*
 * Raises one of the player's skills by a level, once Upgrades has accepted the purchase for the
 * skill's template and current level.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>The leader's own skills.</summary>
public sealed class SkillUpgradeHandler(AllDataSheet design, Upgrades upgrades, Deeds deeds)
    : IPlayerHandler<NetSkillUpgrade, NetSkillUpgradeAck>
{
    public RESULT Handle(Player player, NetSkillUpgrade request, ref NetSkillUpgradeAck ack)
    {
        if (player.Find<SkillEntity>(request.SkillID) is not { } skill)
            return RESULT.ERROR_INVALID_ENTITY;
        // Buy gets the level before the increase; any result but SUCCEED leaves the skill and the
        // deeds as they are.
        RESULT bought =
            upgrades.Buy(player, design.PlayerSkills.GetValueOrDefault(skill.Template)?.UpgradeSkill.FirstOrDefault(), skill.Lv);
        if (bought != RESULT.SUCCEED)
            return bought;
        skill.Lv++;
        deeds.Add(player, MissisonConditionType.MplayerSkill, 1);
        return RESULT.SUCCEED;
    }
}
