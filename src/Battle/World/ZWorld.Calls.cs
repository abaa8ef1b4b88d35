namespace Zentor.Battle;

/// <summary>The player's two buttons and the tap that changes pilots. Each is input, like steering: it is heard at the beginning of the next frame, and kept by whoever records the battle.</summary>
public sealed partial class ZWorld
{
    public ZCalls Calls { get; private set; }

    /// <summary>Whoever presses minds how long each needs to be ready again.</summary>
    public void Call(ZCalls what) => Calls |= what;

    private void HearCalls()
    {
        if ((Calls & ZCalls.Skill) != 0 && UserControl.Target is { } aircraft)
            Scheduler.Add(new ZTaskTriggerSkillWithLevel { Target = aircraft, Skill = Config.LeaderSpecialEquipmentSkill, DeadOrDisposeCheck = true });
        if ((Calls & ZCalls.Supports) != 0 && StageAIEntity is { } stage)
            Scheduler.Add(new ZTaskTriggerSkill { Target = stage, Skill = Config.DispersionSkill, DeadOrDisposeCheck = true });
        if ((Calls & ZCalls.NextPilot) != 0)
            ForwardControl();
        Calls = ZCalls.None;
    }
}
