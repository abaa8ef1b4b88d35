/*
 * Fires one skill on the entity that follows the path, or nothing while it has no world. Errors
 * are logged here, so that the director's loop still moves the remaining paths.
 */
using Zentor.Core;

namespace Zentor.Battle;

public sealed class ZTimelineTriggerSkill : ZTimelineTrigger
{
    public int SkillID;

    public static ZTimelineTriggerSkill Create(int skillId) => new() { SkillID = skillId };

    public override void OnTrigger(ZTimeline timeline)
    {
        try
        {
            timeline.Bindings.World?.TriggerEntitySkill(timeline.Bindings, SkillID);
        }
        catch (Exception error)
        {
            Log.Error(error, $"The path of '{timeline.Bindings.Asset}' goes on without skill #{SkillID}");
        }
    }
}
