namespace Zentor.Battle;

/// <summary>Selects entities that the owner's group hit in this frame, with or without a given outcome such as a kill.</summary>
public sealed class SelectDetermineCondition : SelectCondition
{
    /// <summary>Tags that the caster must have.</summary>
    public int Tag;

    /// <summary>Bits of <see cref="DamageModifiers"/>.</summary>
    public int Modifier;

    /// <summary>Hits without the outcome count.</summary>
    public bool ExcludeModifier;

    public override int Kind => TriggerKind.Determine;

    protected override bool Matches(ZSkillBase skill, ZEntity e)
    {
        if (e.Determines == null)
            return false;
        foreach (ZDetermineInfo hit in e.Determines)
        {
            if (hit.Attributes.Any(ZDetermineInfo.KNC)
                && hit.Caster.Group == skill.Owner.Group
                && hit.Caster.Tags.All(Tag)
                && hit.Damage.Modifier.All(Modifier) != ExcludeModifier)
            {
                return true;
            }
        }

        return false;
    }

    public static SelectDetermineCondition Create(int modifier, int tag, bool excludeModifier) =>
        new() { Modifier = modifier, Tag = tag, ExcludeModifier = excludeModifier };
}
