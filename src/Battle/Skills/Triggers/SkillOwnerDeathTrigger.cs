namespace Zentor.Battle;

/// <summary>Passes once the owner is dead.</summary>
public sealed class SkillOwnerDeathTrigger : SkillTrigger
{
    public override int Kind => TriggerKind.Dead;

    public override bool Check(ZSkillBase skill) => skill.Owner.IsDead;
}
