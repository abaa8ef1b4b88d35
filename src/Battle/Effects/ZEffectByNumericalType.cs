namespace Zentor.Battle;

/// <summary>Damage in proportion to a value of the owner or the target, such as its hit points.</summary>
public sealed class ZEffectByNumericalType : ZEffectHit
{
    public Design.DamageType Data = null!;

    protected override ZDamage TakeDamage(ZSkill skill, ZEntity receiver, ZEntityAttr attributes) =>
        attributes.TakeDamageFromByNumbericalType(skill, receiver, Data.BNT);

    public static ZEffectByNumericalType FromDesign(Design.DamageType data) => new() { Data = data };
}
