/*
 * Fires Skill and then SkillList in order, after a single check of the target. Unlike
 * ZTaskTriggerSkill, it passes Skill on even if that was left at its default.
 */
namespace Zentor.Battle;

public sealed class ZTaskTriggerSkillWithLevel : ZTask
{
    public required ZEntity Target;
    public ZLevelID Skill;
    public ZLevelID[]? SkillList;

    /// <inheritdoc cref="ZTaskTriggerSkill.DeadOrDisposeCheck"/>
    public bool DeadOrDisposeCheck;

    public override void Execute(ZWorld world)
    {
        if (Target.Disposed || (DeadOrDisposeCheck && Target.IsDeadOrWillDispose))
            return;
        world.TriggerEntitySkill(Target, Skill);
        foreach (ZLevelID skill in SkillList ?? [])
            world.TriggerEntitySkill(Target, skill);
    }
}
