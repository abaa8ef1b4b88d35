namespace Zentor.Battle;

/// <summary>Compares an entity's hit points, as a number or as a share of its maximum.</summary>
public sealed class SelectHPCmpCondition : SelectCondition
{
    public Fixed64 Value;
    public Design.NumberType NumT;
    public Design.ComparisonOperator Comp;

    public override int Kind => TriggerKind.Timing;

    protected override bool Matches(ZSkillBase skill, ZEntity e) => e.Attributes != null && NumT switch
    {
        Design.NumberType.FixValue => Comp.Holds(e.Attributes.HP.Value, Value),
        Design.NumberType.Perc => Comp.Holds(e.Attributes.HP.Value / e.Attributes.HP.Max, Value),
        _ => false,
    };

    public static SelectHPCmpCondition FromDesign(Design.CompareNumberType design) =>
        new() { Value = design.Num, NumT = design.NumT, Comp = design.Comp };
}
