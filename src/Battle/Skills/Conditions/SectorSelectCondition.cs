/*
 * Tests one entity at a time: Matches turns away those with NoCollision, then those outside the
 * angles, and last asks the collision handler about the circle. FromDesign makes the condition,
 * and a design without a sector gives the full circle.
 */
namespace Zentor.Battle;

/// <summary>Selects entities within a radius of the owner, all around or within a range of angles from its facing.</summary>
public sealed class SectorSelectCondition : SelectCondition
{
    /// <summary>
    /// When set, AngleRange is not read and may keep its default.
    /// </summary>
    public bool IsCircle;

    /// <summary>Radians.</summary>
    public MinMax<Fixed> AngleRange;

    public Fixed Radius;

    public override int Kind => TriggerKind.Timing;

    protected override bool NeverOwner => true;

    protected override bool Matches(ZSkillBase skill, ZEntity e)
    {
        if (e.Attributes != null && e.Attributes.Buffs.Any(ZEntityBuffs.NoCollision))
            return false;

        FVector2 centre = skill.Transform.worldPosition;
        if (!IsCircle)
        {
            Fixed angle = ZMath.DeltaAngle(
                skill.Transform.worldOrientedRotation,
                ZMath.VectorToRadian(e.Transform!.worldPosition - centre));
            // Both limits belong to the range: an entity exactly at Min or Max passes.
            if (angle < AngleRange.Min || angle > AngleRange.Max)
                return false;
        }

        return ZCollisionHandler.Collide(new FCircle2(centre, Radius), e);
    }

    public static SectorSelectCondition FromDesign(Design.SectorSelection sector)
    {
        var condition = new SectorSelectCondition { IsCircle = sector.Sector == null, Radius = sector.Radius };
        if (sector.Sector is { } angles)
        {
            // The design gives degrees, but Matches compares radians: 90 becomes about 1.57.
            condition.AngleRange = new MinMax<Fixed>
            {
                Min = (Fixed)angles.S * Fixed.Deg2Rad,
                Max = (Fixed)angles.E * Fixed.Deg2Rad,
            };
        }

        return condition;
    }
}
