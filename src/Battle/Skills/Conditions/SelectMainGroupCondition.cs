namespace Zentor.Battle;

/// <summary>Selects the aircraft that the player steers, its equipment and its shots.</summary>
public sealed class SelectMainGroupCondition : SelectCondition
{
    public static readonly SelectMainGroupCondition Default = new();

    public override int Kind => TriggerKind.Passive;

    protected override bool Matches(ZSkillBase skill, ZEntity e) =>
        e.Group != null && e.Group.Aircraft == skill.World.UserControl.Target;
}
