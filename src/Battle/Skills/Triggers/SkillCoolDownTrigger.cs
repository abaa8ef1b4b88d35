namespace Zentor.Battle;

/// <summary>The first use waits from the first check on, every later one from the use before.</summary>
public sealed class SkillCoolDownTrigger : SkillTrigger
{
    public CoolDown CD;

    /// <summary>Checked only when the skill is called, not in every frame. The design data call such a trigger "active".</summary>
    public bool IsPassive;

    public override int Kind => IsPassive ? TriggerKind.Passive : TriggerKind.Timing;

    public override bool Check(ZSkillBase skill) => CD.IsTimesUp(skill.Timer.Now);

    public override void Reset(ZSkillBase skill) => CD = CD.Reset(skill.Timer.Now, CoolDownState.CoolDown);

    public override void Restart() => CD = new CoolDown { InitDuration = CD.InitDuration, CoolDownDuration = CD.CoolDownDuration };

    public static SkillCoolDownTrigger FromDesign(Design.CDType cdt) => new()
    {
        IsPassive = cdt.OP == Design.Operation.Active,
        CD = new CoolDown { InitDuration = cdt.ST, CoolDownDuration = cdt.CD },
    };
}
