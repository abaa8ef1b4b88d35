/*
 * Filters candidates by tag bits, all of which an entity must have. The two FromDesign overloads
 * turn a design category into one tag: weapon categories choose equipment or the aircraft,
 * projectile categories choose shots. Both throw on a category without a tag, so such a row fails
 * when the condition is built and not when it is matched.
 */
namespace Zentor.Battle;

/// <summary>Entities with all of some tags.</summary>
public sealed class SelectTagAllCondition : SelectCondition
{
    public int Tag;

    public override int Kind => TriggerKind.Passive;

    protected override bool Matches(ZSkillBase skill, ZEntity e) => e.Tags.All(Tag);

    public static SelectTagAllCondition FromDesign(Design.WeaponCategory category) => new()
    {
        Tag = category switch
        {
            Design.WeaponCategory.Gun => ZTags.EQUIP_MACHINEGUN,
            Design.WeaponCategory.Rocket => ZTags.EQUIP_ROCKET,
            Design.WeaponCategory.Missile => ZTags.EQUIP_MISSLE,
            Design.WeaponCategory.Airframe => ZTags.AIRCRAFT,
            Design.WeaponCategory.Common => ZTags.EQUIP_COMMON,
            _ => throw new NotImplementedException($"Design.WeaponCategory '{category}' is not implemented"),
        },
    };

    /// <summary>
    /// Unlike SelectCondition.GetTag, this doesn't fall back to NONE, which would match every
    /// entity.
    /// </summary>
    public static SelectTagAllCondition FromDesign(Design.ProjectileCategory category) => new()
    {
        Tag = category switch
        {
            Design.ProjectileCategory.Gun => ZTags.BULLET,
            Design.ProjectileCategory.Rocket => ZTags.ROCKET,
            Design.ProjectileCategory.Missile => ZTags.MISSILE,
            _ => throw new NotImplementedException($"Design.ProjectileCategory '{category}' is not implemented"),
        },
    };
}
