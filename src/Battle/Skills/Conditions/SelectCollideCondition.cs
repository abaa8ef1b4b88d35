/*
 * Filters candidates by contact with the owner: a NoCollision buff rules an entity out before the
 * collision test, while one without attributes is still tested. The condition has no state, so one
 * instance is shared.
 */
namespace Zentor.Battle;

/// <summary>Selects entities that touch the owner.</summary>
public sealed class SelectCollideCondition : SelectCondition
{
    public static readonly SelectCollideCondition Default = new();

    public override int Kind => TriggerKind.Timing;

    protected override bool NeverOwner => true;

    protected override bool Matches(ZSkillBase skill, ZEntity e) =>
        (e.Attributes == null || !e.Attributes.Buffs.Any(ZEntityBuffs.NoCollision))
        && ZCollisionHandler.Collide(skill.Owner, e);
}
