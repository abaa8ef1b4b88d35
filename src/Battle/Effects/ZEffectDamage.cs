namespace Zentor.Battle;

/// <summary>An ordinary hit: the owner's damage, technique and chance of a critical hit.</summary>
public sealed class ZEffectDamage : ZEffectHit
{
    protected override ZDamage TakeDamage(ZSkill skill, ZEntity receiver, ZEntityAttr attributes) =>
        attributes.TakeDamageFrom(skill.Owner);
}
