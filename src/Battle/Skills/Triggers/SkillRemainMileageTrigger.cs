namespace Zentor.Battle;

/// <summary>Compares the share of the stage that has been travelled.</summary>
public sealed class SkillRemainMileageTrigger : SkillTrigger
{
    private static readonly Fixed64 _scale = 1024L;

    public Design.ComparisonOperator Compare;

    /// <summary>A fraction times 1024.</summary>
    public Fixed64 Percentage;

    public override int Kind => TriggerKind.Timing;

    public override bool Check(ZSkillBase skill) =>
        Compare.Holds(skill.World.Mileage.CurrentMileage * _scale / skill.World.Stage!.TotalMileage, Percentage);

    public static SkillRemainMileageTrigger FromDesign(Design.CompareNumber number) =>
        new() { Compare = number.Comp, Percentage = number.Num * 1024 };
}
