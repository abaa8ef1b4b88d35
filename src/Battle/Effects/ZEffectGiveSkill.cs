/*
 * Adds each listed skill to the owner first and then to each target, through the world that the
 * receiving entity belongs to.
 */
namespace Zentor.Battle;

/// <summary>Gives skills at the level of the skill that fires.</summary>
public sealed class ZEffectGiveSkill : ZEffect
{
    public int[] SkillIDList = [];

    public override void Assign(ZSkill skill, in ZTargets tar)
    {
        if (tar.Kind.Any(TargetKinds.Self))
            AddSkillWithLevel(skill.Owner, skill.Level);
        if (tar.Kind.Any(TargetKinds.Entities))
        {
            foreach (ZEntity target in tar.Entities!)
                AddSkillWithLevel(target, skill.Level);
        }
    }

    /// <summary>
    /// An id that is listed twice is passed to AddSkill twice, and an empty list gives nothing.
    /// </summary>
    public void AddSkillWithLevel(ZEntity e, ZLevel lv)
    {
        foreach (int id in SkillIDList)
            e.World!.AddSkill(e, id, lv);
    }

    public static ZEffectGiveSkill FromDesign(Design.IntArray ids) => new() { SkillIDList = ToIntArray(ids) };
}
