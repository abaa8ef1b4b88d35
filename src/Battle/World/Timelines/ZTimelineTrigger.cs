namespace Zentor.Battle;

/// <summary>An action that starts when a path reaches one of its steps.</summary>
public abstract class ZTimelineTrigger : SharedObject<ZTimelineTrigger>
{
    public static ZTimelineTrigger FromDesign(Design.TimelineTrigger t) => t.TypeCase switch
    {
        Design.TimelineTrigger.TypeOneofCase.Skill => ZTimelineTriggerSkill.Create((int)t.Skill),
        _ => throw new InvalidOperationException($"unknown TimelineTrigger type '{t.TypeCase}'"),
    };

    public abstract void OnTrigger(ZTimeline timeline);
}
