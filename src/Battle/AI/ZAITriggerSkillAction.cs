/*
 * Passes the AI's owner and SkillID to the world's TriggerEntitySkill, the same call that ends a
 * buff.
 */
namespace Zentor.Battle;

/// <summary>Asks its entity for a skill.</summary>
public sealed class ZAITriggerSkillAction : ZAIAction
{
    public int SkillID;

    public override void Invoke(ZSkillBase skill) => skill.World.TriggerEntitySkill(skill.Owner, SkillID);

    public static ZAITriggerSkillAction Create(int skillId) => new() { SkillID = skillId };
}
