using Zentor.Core;

namespace Zentor.Battle;

/// <summary>When skills are checked, and in which order.</summary>
public sealed partial class ZWorld
{
    private readonly record struct ParallelTriggerSkillResult(ZSkill Skill, bool Result);

    /// <summary>The moments at which a skill is checked follow from its triggers.</summary>
    public static int GetSkillTimings(ZSkill skill)
    {
        int kinds = skill.TriggerKinds;
        if (kinds == TriggerKind.Timing)
            return ZSkillTimings.Frame;

        int timings = (kinds & TriggerKind.Determine) != 0 ? ZSkillTimings.Determine
            : (kinds & TriggerKind.Dead) != 0 ? ZSkillTimings.Dead
            : 0;
        return (kinds & TriggerKind.Dispose) != 0 ? timings | ZSkillTimings.Dispose : timings;
    }

    public void OnSkillAdded(ZSkill skill)
    {
        int timings = GetSkillTimings(skill);
        if ((timings & ZSkillTimings.Frame) != 0)
            FrameTimingSkills.Add(skill);
        if ((timings & ZSkillTimings.Determine) != 0)
            DetermineTimingSkills.Add(skill);
        if ((timings & ZSkillTimings.Dead) != 0)
            DeadTimingSkills.Add(skill);
        if ((timings & ZSkillTimings.Dispose) != 0)
            DisposeTimingSkills.Add(skill);
    }

    public void AddSkill(ZEntity entity, int skillId, ZLevel level)
    {
        ZSkill skill = NewSkill(entity, skillId, level);
        skill.Awake();
        OnSkillAdded(skill);
    }

    /// <summary>The skill stays in its lists until the end of the frame.</summary>
    public void RemoveSkill(ZEntity entity, ZSkill skill)
    {
        if (skill.Owner != entity || entity.Skills == null)
            return;
        skill.Attributes = skill.Attributes.Set(ZSkillAttributes.Removed);
        TimingSkillsHasRemoved = TimingSkillsHasRemoved.Set(GetSkillTimings(skill));
        if (entity.Phases.TrySet(ZEntityPhases.SkillsHasRemoved))
            SkillRemovedEntities.Add(entity);
    }

    public void RemoveSkill(ZEntity entity, int skillId)
    {
        if (entity.Skills == null)
            return;
        foreach (ZSkill skill in entity.Skills)
        {
            if (skill.ID == skillId)
                RemoveSkill(entity, skill);
        }
    }

    public void TriggerEntitySkill(ZEntity entity, int skillId) => TriggerEntitySkill(entity, new ZLevelID(skillId, ZLevel.One));

    /// <summary>Tries the entity's skill once. A skill that the entity lacks is made and kept for such calls.</summary>
    public void TriggerEntitySkill(ZEntity entity, ZLevelID lvId)
    {
        if (lvId.ID == 0)
            return;
        (FindSkill(entity, lvId.ID) ?? NewSkill(entity, lvId.ID, lvId.LV)).CheckAndTrigger();
    }

    /// <summary>
    /// Checks and fires the skills one after the other: each sees the effects of
    /// those before it. Skills added meanwhile are left out.
    /// </summary>
    /// <param name="notTriggeredSkills">Gets the skills that didn't fire, if it is given.</param>
    public static void TriggerSkillsWithDisposeCheck(List<ZSkill> skills, List<ZSkill>? notTriggeredSkills = null)
    {
        int count = skills.Count;
        for (int i = 0; i < count; i++)
        {
            ZSkill skill = skills[i];
            if (!skill.Owner.Disposed && !skill.CheckAndTrigger())
                notTriggeredSkills?.Add(skill);
        }
    }

    /// <param name="notTriggerSkills">A pooled list of the skills that didn't fire; the caller returns it.</param>
    public static void TriggerSkillsWithDisposeCheck(List<ZSkill> skills, out List<ZSkill> notTriggerSkills)
    {
        notTriggerSkills = PoolFactory.RentList<ZSkill>(skills.Count);
        TriggerSkillsWithDisposeCheck(skills, notTriggerSkills);
    }

    /// <summary>Checks all skills before the first one fires, so that none sees the effects of another.</summary>
    /// <param name="notTriggeredSkills">Gets the skills that didn't fire, if it is given.</param>
    public static void TriggerSkillsParallelWithDisposeCheck(List<ZSkill> skills, List<ZSkill>? notTriggeredSkills = null)
    {
        List<ParallelTriggerSkillResult> results = PoolFactory.RentList<ParallelTriggerSkillResult>(skills.Count);
        foreach (ZSkill skill in skills)
        {
            if (!skill.Owner.Disposed)
                results.Add(new(skill, skill.DoCheckV2()));
        }

        foreach (ParallelTriggerSkillResult result in results)
        {
            if (!result.Skill.DoEffectV2(result.Result))
                notTriggeredSkills?.Add(result.Skill);
        }

        PoolFactory.Return(results);
    }

    /// <inheritdoc cref="TriggerSkillsParallelWithDisposeCheck(List{ZSkill}, List{ZSkill})"/>
    /// <param name="notTriggerSkills">A pooled list of the skills that didn't fire; the caller returns it.</param>
    public static void TriggerSkillsParallelWithDisposeCheck(List<ZSkill> skills, out List<ZSkill> notTriggerSkills)
    {
        notTriggerSkills = PoolFactory.RentList<ZSkill>(skills.Count);
        TriggerSkillsParallelWithDisposeCheck(skills, notTriggerSkills);
    }

    /// <summary>Checks and fires the skills one after the other, those added meanwhile included.</summary>
    public static void TriggerSkills(List<ZSkill> skills)
    {
        for (int i = 0; i < skills.Count; i++)
            skills[i].CheckAndTrigger();
    }

    private static ZSkill? FindSkill(ZEntity entity, int skillId)
    {
        if (entity.Skills != null)
        {
            foreach (ZSkill skill in entity.Skills)
            {
                if (skill.ID == skillId)
                    return skill;
            }
        }

        return null;
    }

    private static ZSkill NewSkill(ZEntity entity, int skillId, ZLevel level)
    {
        ZSkill skill = ZSkill.Create(skillId, level, entity);
        ZSkill.ParseDesign(skill, null);
        (entity.Skills ??= PoolFactory.RentList<ZSkill>()).Add(skill);
        return skill;
    }
}
