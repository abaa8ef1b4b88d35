/*
 * Fires Skill, unless it is 0, and then SkillList in order. The target is checked once, before the
 * first skill: a disposed one is skipped even without DeadOrDisposeCheck.
 */
namespace Zentor.Battle;

public sealed class ZTaskTriggerSkill : ZTask
{
    public required ZEntity Target;
    public int Skill;
    public int[]? SkillList;

    /// <summary>Skip a target that is dead or about to go.</summary>
    public bool DeadOrDisposeCheck;

    public override void Execute(ZWorld world)
    {
        if (Target.Disposed || (DeadOrDisposeCheck && Target.IsDeadOrWillDispose))
            return;
        if (Skill != 0)
            world.TriggerEntitySkill(Target, Skill);
        foreach (int skill in SkillList ?? [])
            world.TriggerEntitySkill(Target, skill);
    }
}
