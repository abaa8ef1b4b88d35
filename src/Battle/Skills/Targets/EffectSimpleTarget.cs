namespace Zentor.Battle;

/// <summary>A target that needs no selection: the skill's owner.</summary>
public sealed class EffectSimpleTarget : EffectTarget
{
    /// <summary>Bits of <see cref="TargetKinds"/>.</summary>
    public int Kind;

    public override ZTargets GetTargets(ZSkill skill) => new() { Kind = Kind };
}
