/*
 * Filters candidates by a buff's ID and its caster together: the same buff cast by another entity,
 * even one of the owner's group, doesn't count, and an entity without a buff list doesn't match.
 */
namespace Zentor.Battle;

/// <summary>Selects entities that have a buff from the owner.</summary>
public sealed class SelectBuffTargetCondition : SelectCondition
{
    public long BuffID;

    public override int Kind => TriggerKind.Timing;

    protected override bool Matches(ZSkillBase skill, ZEntity e)
    {
        if (e.Buffs == null)
            return false;
        foreach (ZBuff buff in e.Buffs)
        {
            if (buff.ID == BuffID && buff.Caster == skill.Owner)
                return true;
        }

        return false;
    }

    public static SelectBuffTargetCondition FromDesign(long buffID) => new() { BuffID = buffID };
}
