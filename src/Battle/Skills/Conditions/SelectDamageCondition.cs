namespace Zentor.Battle;

/// <summary>Selects the owner itself if it was hit in this frame.</summary>
public sealed class SelectDamageCondition : SelectCondition
{
    /// <summary>Tags that the caster must have.</summary>
    public int Tag;

    public override int Kind => TriggerKind.Determine;

    protected override bool Matches(ZSkillBase skill, ZEntity e)
    {
        if (e.Determines == null)
            return false;
        foreach (ZDetermineInfo hit in e.Determines)
        {
            if (hit.Attributes.Any(ZDetermineInfo.KNC) && hit.Caster.Tags.All(Tag) && hit.Receiver == skill.Owner)
                return true;
        }

        return false;
    }

    public static SelectDamageCondition Create(int tag) => new() { Tag = tag };
}
