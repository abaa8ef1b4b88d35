/*
 * Turns a design row's angle and angle type into a direction, a radian and an origin when the row
 * is read. Each firing then wraps the same three values in a new ZTargets without looking at the
 * skill.
 */
namespace Zentor.Battle;

/// <summary>A direction seen from the owner.</summary>
public sealed class EffectPointedTransformTarget : EffectTarget
{
    public TransformOrigin Origin;
    public ZDirection Direction;
    public Fixed Orient;

    public override ZTargets GetTargets(ZSkill skill) => new()
    {
        Kind = TargetKinds.Transform,
        Transform = new ZTransformData
        {
            Origin = Origin,
            Direction = Direction,
            Orientation = Orient,
            RndKind = ZTransformData.RandomKind.Position,
        },
    };

    public static EffectPointedTransformTarget FromDesign(Design.SpecifiedDirection design)
    {
        (ZDirection direction, Fixed radian) = ZUtil.DegreeToDirectionRadian(design.Angle);
        // An angle type other than the two named below counts as world space, so an unknown value
        // raises no error.
        return new EffectPointedTransformTarget
        {
            Direction = direction,
            Orient = radian,
            Origin = design.AT switch
            {
                Design.AngleType.TowardNd => TransformOrigin.RelativeWorldSpaceWithoutOrientation,
                Design.AngleType.Toward => TransformOrigin.RelativeWorldSpace,
                _ => TransformOrigin.WorldSpace,
            },
        };
    }
}
