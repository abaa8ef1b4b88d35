/*
 * Filters candidates down to the user control's target, which is read again at each check, so the
 * shared instance follows a change.
 */
namespace Zentor.Battle;

/// <summary>The aircraft that the player steers.</summary>
public sealed class SelectMainCondition : SelectCondition
{
    public static readonly SelectMainCondition Default = new();

    public override int Kind => TriggerKind.Passive;

    protected override bool Matches(ZSkillBase skill, ZEntity e) => e == skill.World.UserControl.Target;
}
