/*
 * FromDesign is the single entry from design rows to effects: it switches on the effect case, and
 * for damage on a second case inside it, and lets the chosen class read its part of the row.
 * Effects without settings come from a shared Default. A case without a class throws while the
 * effect is being built, so such a row fails before a skill can fire it.
 */
using DamageCase = Zentor.Design.DamageType.CatOneofCase;
using EffectCase = Zentor.Design.Effect.EffectTypeOneofCase;

namespace Zentor.Battle;

/// <summary>An effect of a skill. It is built once from its design row and has no state: every firing uses the same object.</summary>
public abstract class ZEffect : SharedObject<ZEffect>
{
    /// <summary>
    /// Everything about one firing comes in through the skill and the targets. An implementation
    /// must not keep either in a field, because the next firing, perhaps by another skill in
    /// between, uses the same object.
    /// </summary>
    public abstract void Assign(ZSkill skill, in ZTargets tar);

    /// <param name="level">The skill's level, which the buffs that the effect gives keep.</param>
    public static ZEffect FromDesign(Design.Effect eft, ZLevel level) => eft.EffectTypeCase switch
    {
        EffectCase.Damage => eft.Damage.CatCase switch
        {
            DamageCase.DDT => ZEffectDirectDamageType.FromDesign(eft.Damage),
            DamageCase.BNT => ZEffectByNumericalType.FromDesign(eft.Damage),
            DamageCase.ByFormula => new ZEffectDamage(),
            _ => throw new NotImplementedException($"DamageType case of {eft.Damage.CatCase} is not implemented"),
        },
        EffectCase.GiveBuff => ZEffectGiveBuff.FromDesign(eft.GiveBuff, level),
        EffectCase.GiveSkill => ZEffectGiveSkill.FromDesign(eft.GiveSkill),
        EffectCase.SkillCancel => ZEffectRemoveSkill.FromDesign(eft.SkillCancel),
        EffectCase.Projectile => ZEffectProject.FromDesign(eft.Projectile),
        EffectCase.UnitCancel => ZEffectDispose.Default,
        EffectCase.DirectDeath => ZEffectDirectDeath.Default,
        EffectCase.BuffCancel => ZEffectBuffCancel.FromDesign(eft.BuffCancel),
        EffectCase.Summon => ZEffectSummon.FromDesign(eft.Summon),
        EffectCase.QTE => ZEffectQTE.FromDesign(eft.QTE),
        EffectCase.Timeline => ZEffectPlayTimeline.FromDesign(eft.Timeline),
        EffectCase.Dispersion => ZEffectTriggerSupportSkill.Default,
        EffectCase.Project => ZEffectProject2.FromDesign(eft.Project),
        EffectCase.BuffRemove => ZEffectBuffRemove.FromDesign(eft.BuffRemove),
        EffectCase.Carry => ZEffectCarry.FromDesign(eft.Carry),
        EffectCase.MaxRotate => ZEffectLookAt.Create(eft.MaxRotate),
        EffectCase.Activation => ZEffectActivation.Create(eft.Activation),
        EffectCase.MileagePause => ZEffectMileageOperation.Create(eft.MileagePause),
        EffectCase.GetResource => ZEffectGetResource.Create(eft.GetResource),
        _ => throw new NotImplementedException($"Effect case of {eft.EffectTypeCase} is not implemented"),
    };

    /// <summary>
    /// Gives derived effects a plain array of int, in the row's order and with duplicates kept, so
    /// they needn't convert the IDs at each firing. An empty list gives an empty array, but a null
    /// one fails.
    /// </summary>
    protected static int[] ToIntArray(Design.IntArray ids)
    {
        var result = new int[ids.ID.Count];
        for (int i = 0; i < result.Length; i++)
            result[i] = (int)ids.ID[i];
        return result;
    }
}
