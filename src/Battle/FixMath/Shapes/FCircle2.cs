/*
 * Keeps a circle in fixed point, converts it to the single-precision Circle2 and finds the circle
 * round two circles or round a capsule's two ends.
 */
namespace Zentor.Battle;

public struct FCircle2(FVector2 origin, Fixed radius)
{
    public FVector2 Origin = origin;
    public Fixed Radius = radius;

    public static implicit operator Circle2(FCircle2 c) => new(c.Origin, c.Radius);

    /// <summary>The smallest circle around both.</summary>
    public static FCircle2 Include(FCircle2 c1, FCircle2 c2)
    {
        (FCircle2 small, FCircle2 big) = c1.Radius < c2.Radius ? (c1, c2) : (c2, c1);
        FVector2 way = small.Origin - big.Origin;
        Fixed length = way.magnitude;
        FVector2 direction = way / length;
        if (big.Radius >= small.Radius + length)
            return big;
        // Halfway between the two far points. Radius 2 at (0, 0) and radius 1 at (5, 0) reach from
        // -2 to 6, so the origin is (2, 0) and the radius 4.
        return new(
            (big.Origin - direction * big.Radius + (small.Origin + direction * small.Radius)) * Fixed.Half,
            (small.Radius + (big.Radius + length)) * Fixed.Half);
    }

    public static FCircle2 Include(FCapsule2 capsule) =>
        Include(new FCircle2(capsule.Segment.P0, capsule.Radius), new FCircle2(capsule.Segment.P1, capsule.Radius));
}
