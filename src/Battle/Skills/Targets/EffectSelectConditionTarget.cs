namespace Zentor.Battle;

/// <summary>Targets the entities that match a selection when the skill fires.</summary>
public sealed class EffectSelectConditionTarget : EffectTarget
{
    public SelectConditionExpression Expr = null!;

    public override ZTargets GetTargets(ZSkill skill) => new()
    {
        Kind = TargetKinds.Entities | TargetKinds.PoolReturnRequired,
        Entities = Expr.Match(skill),
    };

    public static EffectSelectConditionTarget FromDesign(Design.SelectConditionID scid) =>
        new() { Expr = SelectConditionExpression.FromDesign(scid) };
}
