namespace Zentor.Battle;

/// <summary>Compares an entity's world x or y with the owner's.</summary>
public sealed class SelectSelfAxisCmpCondition : SelectCondition
{
    public Design.Axis Axis;
    public Design.ComparisonOperator Op;

    /// <summary>How far apart two coordinates may be and still count as equal.</summary>
    public Fixed AllowableEerrorValue;

    public override int Kind => TriggerKind.Timing;

    protected override bool Matches(ZSkillBase skill, ZEntity e) => Axis switch
    {
        Design.Axis.X => Compare(e.Transform!.worldPosition.x, skill.Transform.worldPosition.x),
        Design.Axis.Y => Compare(e.Transform!.worldPosition.y, skill.Transform.worldPosition.y),
        _ => false,
    };

    private bool Compare(Fixed theirs, Fixed own) =>
        Op == Design.ComparisonOperator.Eq ? Fixed.Abs(theirs - own) <= AllowableEerrorValue : Op.Holds(theirs, own);

    public static SelectSelfAxisCmpCondition FromDesign(Design.SelfAxisCompare design) =>
        new() { Axis = design.Axis, Op = design.Comp, AllowableEerrorValue = design.AllowableEerror };
}
