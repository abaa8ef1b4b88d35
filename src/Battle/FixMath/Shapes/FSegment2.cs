/*
 * Holds a segment both as two ends and as centre, direction and extent; each constructor takes one
 * form and works out the other. The fields are public, and nothing keeps them in step afterwards.
 */
namespace Zentor.Battle;

public struct FSegment2
{
    public FVector2 P0;
    public FVector2 P1;
    public FVector2 Center;

    /// <summary>Of length 1, from P0 to P1.</summary>
    public FVector2 Direction;

    /// <summary>Half the length.</summary>
    public Fixed Extent;

    public FSegment2(FVector2 p0, FVector2 p1)
    {
        P0 = p0;
        P1 = p1;
        Center = (p0 + p1) * Fixed.Half;
        Direction = p1 - p0;
        // Relies on Normalize scaling Direction in place and returning its former length, so
        // Direction has to hold the whole way from p0 to p1 before.
        Extent = Direction.Normalize() * Fixed.Half;
    }

    /// <summary>
    /// direction has to be of length 1, or the ends won't lie extent away from center.
    /// </summary>
    public FSegment2(FVector2 center, FVector2 direction, Fixed extent)
    {
        Center = center;
        Direction = direction;
        Extent = extent;
        FVector2 half = direction * extent;
        P0 = center - half;
        P1 = center + half;
    }

    public static implicit operator Segment2(FSegment2 s) => new()
    {
        P0 = s.P0,
        P1 = s.P1,
        Center = s.Center,
        Direction = s.Direction,
        Extent = s.Extent,
    };
}
