namespace Zentor.Battle;

public sealed class ZTimelineTriggerSkill : ZTimelineTrigger
{
    public int SkillID;

    public static ZTimelineTriggerSkill Create(int skillId) => new() { SkillID = skillId };

    public override void OnTrigger(ZTimeline timeline) =>
        timeline.Bindings.World?.TriggerEntitySkill(timeline.Bindings, SkillID);
}
