namespace Zentor.Battle;

/// <summary>Sets how far new enemies are above the stage's level.</summary>
public sealed class ZAIUnitLevelIncreaseAction : ZAIAction
{
    public ZUnitLevel Value;

    public override void Invoke(ZSkillBase skill) => skill.World.IncreasedUnitLevel = Value;

    public static ZAIUnitLevelIncreaseAction FromDesign(Design.UnitLVType level) => new() { Value = ZUnitLevel.FromDesign(level) };
}
