using TriggerCase = Zentor.Design.SkillTrigger.TriggerTypeOneofCase;

namespace Zentor.Battle;

/// <summary>One condition of a skill or a unit AI.</summary>
public abstract class SkillTrigger : SharedObject<SkillTrigger>
{
    /// <summary>Bits of <see cref="TriggerKind"/>.</summary>
    public abstract int Kind { get; }

    /// <summary>Does the condition hold now? The question may start a clock, remember matches or draw a random number.</summary>
    public abstract bool Check(ZSkillBase skill);

    /// <summary>Called after the skill fired.</summary>
    public virtual void Reset(ZSkillBase skill)
    {
    }

    /// <summary>Resets the state, so that another skill of the same row can use the trigger.</summary>
    public virtual void Restart()
    {
    }

    public static SkillTrigger FromDesign(Design.SkillTrigger trigger) => trigger.TriggerTypeCase switch
    {
        TriggerCase.CDT => SkillCoolDownTrigger.FromDesign(trigger.CDT),
        TriggerCase.NOE => SkillLimitTimesTrigger.Create((int)trigger.NOE),
        TriggerCase.Prob => SkillProbTrigger.Create(trigger.Prob),
        TriggerCase.SCID => SkillSelectConditionTrigger.FromDesign(trigger.SCID),
        TriggerCase.AfterWave => SkillAfterWaveTrigger.Create(trigger.AfterWave),
        TriggerCase.RM => SkillRemainMileageTrigger.FromDesign(trigger.RM),
        TriggerCase.RCDT => SkillRandomCoolDownTrigger.FromDesign(trigger.RCDT),
        TriggerCase.MV => SkillMileageTrigger.FromDesign(trigger.MV),
        TriggerCase.AfterTimeline => SkillAfterTimelineTrigger.Create(trigger.AfterTimeline),
        _ => throw new NotImplementedException($"trigger case {trigger.TriggerTypeCase} is not implemented"),
    };
}
