using TargetCase = Zentor.Design.EffectTarget.TargetTypeOneofCase;

namespace Zentor.Battle;

/// <summary>Finds the targets of a group of effects. This base class has none.</summary>
public class EffectTarget : SharedObject<EffectTarget>
{
    public static readonly EffectTarget NoTarget = new();
    public static readonly EffectTarget SelfTarget = new EffectSimpleTarget { Kind = TargetKinds.Self };

    /// <summary>Asked once for each firing, between the triggers' check and their reset.</summary>
    public virtual ZTargets GetTargets(ZSkill skill) => default;

    /// <summary>Does the target refer to the skill that is being built?</summary>
    public static bool HasDependenciesDesign(Design.EffectTarget eft) => eft.TargetTypeCase == TargetCase.IST;

    public static EffectTarget FromDesign(Design.EffectTarget eft) => eft.TargetTypeCase switch
    {
        TargetCase.NoTarget => NoTarget,
        TargetCase.SCID => EffectSelectConditionTarget.FromDesign(eft.SCID),
        TargetCase.SP => EffectPointedTransformTarget.FromDesign(eft.SP),
        TargetCase.ETSelf => SelfTarget,
        _ => throw NotImplemented(eft),
    };

    /// <summary>The skill's triggers must be in place.</summary>
    public static EffectTarget FromDesignWithDependencies(ZSkill skill, Design.Skill dSkill, Design.EffectTarget eft) =>
        eft.TargetTypeCase == TargetCase.IST
            ? EffectFromTriggerTarget.FromDesign(skill, dSkill, eft.IST)
            : throw NotImplemented(eft);

    private static NotImplementedException NotImplemented(Design.EffectTarget eft) =>
        new($"{eft.TargetTypeCase} case of EffectTarget is not implemented");
}
