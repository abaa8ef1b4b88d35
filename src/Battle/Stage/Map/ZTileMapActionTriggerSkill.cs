/*
 * Has the stage's AI entity use a skill; without that entity the action does nothing, yet counts
 * as done.
 */
namespace Zentor.Battle;

public sealed class ZTileMapActionTriggerSkill : ZTileMapAction
{
    public int SkillID;

    public static ZTileMapActionTriggerSkill Create(int skillId) => new() { SkillID = skillId };

    public override void Execute(ZWorld world)
    {
        if (world.StageAIEntity != null)
            world.TriggerEntitySkill(world.StageAIEntity, SkillID);
    }
}
