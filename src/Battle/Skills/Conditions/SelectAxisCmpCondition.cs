/*
 * Filters candidates by one coordinate: the inherited Select asks Matches about each entity, which
 * puts the entity's coordinate left of the operator and Value right of it; an axis other than X or
 * Y matches nothing.
 */
namespace Zentor.Battle;

/// <summary>Compares an entity's world x or y with a number.</summary>
public sealed class SelectAxisCmpCondition : SelectCondition
{
    public Fixed Value;
    public Design.Axis Axis;
    public Design.ComparisonOperator Op;

    public override int Kind => TriggerKind.Timing;

    protected override bool Matches(ZSkillBase skill, ZEntity e) => Axis switch
    {
        Design.Axis.X => Op.Holds(e.Transform!.worldPosition.x, Value),
        Design.Axis.Y => Op.Holds(e.Transform!.worldPosition.y, Value),
        _ => false,
    };

    public static SelectAxisCmpCondition FromDesign(Design.AxisCompare design) =>
        new() { Value = design.Number, Axis = design.Axis, Op = design.Comp };
}
