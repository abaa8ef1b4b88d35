using System.Diagnostics.CodeAnalysis;

namespace Zentor.Battle.Debugging;

/// <summary>A skill fires: from any entity, or from one kind of aircraft and its weapons.</summary>
/// <param name="Owner">The aircraft's asset name; empty for any entity.</param>
public sealed record SkillTriggerCondition(int SkillID, string Owner) : ICaptureCondition
{
    public bool CheckCondition(ZWorldFrameData frame, [NotNullWhen(true)] out SharedObject? match)
    {
        match = frame.TriggerSkill.Find(skill => skill.ID == SkillID && (Owner.Length == 0 || IsOwner(skill.Owner)));
        return match != null;
    }

    private bool IsOwner(ZEntity entity) => entity.Asset == Owner || entity.Group?.Aircraft.Asset == Owner;
}
