namespace Zentor.Battle;

/// <summary>The owner's base damage grown by the skill's level, never critical.</summary>
public sealed class ZEffectDirectDamageType : ZEffectHit
{
    public Design.DamageType Data = null!;

    protected override ZDamage TakeDamage(ZSkill skill, ZEntity receiver, ZEntityAttr attributes) =>
        attributes.TakeDamageFromDirectDamageType(skill.Owner, skill.Level, Data.DDT);

    public static ZEffectDirectDamageType FromDesign(Design.DamageType data) => new() { Data = data };
}
