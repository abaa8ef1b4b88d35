/*
 * Holds the world's current mileage, as the first operand, against a fixed Value; it keeps no
 * progress, so the base's empty Reset and Restart are enough.
 */
namespace Zentor.Battle;

/// <summary>Compares the distance that has been travelled.</summary>
public sealed class SkillMileageTrigger : SkillTrigger
{
    public Design.ComparisonOperator Compare;
    public Fixed64 Value;

    public override int Kind => TriggerKind.Timing;

    public override bool Check(ZSkillBase skill) => Compare.Holds(skill.World.Mileage.CurrentMileage, Value);

    public static SkillMileageTrigger FromDesign(Design.CompareNumber number) =>
        new() { Compare = number.Comp, Value = number.Num };
}
