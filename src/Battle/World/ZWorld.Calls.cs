namespace Zentor.Battle;

/// <summary>
/// The player's calls: the two buttons and the tap that changes pilots. They are input, like steering: they take effect at the
/// beginning of the next frame, and <see cref="BattleLog"/> records them.
/// </summary>
public sealed partial class ZWorld
{
    public ZCalls Calls { get; private set; }

    /// <summary>Calls for the next frame. The caller checks the cool-downs.</summary>
    public void Call(ZCalls what) => Calls |= what;

    private void HearCalls()
    {
        if ((Calls & ZCalls.Skill) != 0 && UserControl.Target is { } aircraft)
            Scheduler.Add(new ZTaskTriggerSkillWithLevel
            {
                Target = aircraft, Skill = Config.LeaderSpecialEquipmentSkill, DeadOrDisposeCheck = true,
            });
        if ((Calls & ZCalls.Supports) != 0 && StageAIEntity is { } stage)
            Scheduler.Add(new ZTaskTriggerSkill { Target = stage, Skill = Config.DispersionSkill, DeadOrDisposeCheck = true });
        if ((Calls & ZCalls.NextPilot) != 0 && UserControl.Target is { IsDeadOrWillDispose: false }) // whoever fell has handed over already
            ForwardControl();
        Calls = ZCalls.None;
    }
}
