/*
 * Turns raw design numbers into the shapes that bounds and contact tests work on, and back. Kind
 * decides which fields count: a circle uses x1, y1 and r, a capsule all of them. Test and the
 * GetBounds of a single collider choose by Kind and then convert to FCircle2 or FCapsule2; the
 * conversions themselves don't look at it.
 */
namespace Zentor.Battle;

/// <summary>A circle or a capsule, packed as design data holds it: raw numbers, in the entity's own frame.</summary>
public struct FCollider
{
    public FColliderKind Kind;

    /// <summary>The circle's origin or the capsule's centre.</summary>
    public int x1, y1;

    /// <summary>The capsule's direction.</summary>
    public int x2, y2;

    public int r;

    /// <summary>The capsule's extent.</summary>
    public int e;

    private readonly FVector2 First => new(Fixed.FromRaw(x1), Fixed.FromRaw(y1));

    public static implicit operator FCircle2(FCollider c) => new(c.First, Fixed.FromRaw(c.r));

    /// <summary>
    /// The ends aren't stored. The segment's constructor works them out again, which needs a
    /// direction of length 1.
    /// </summary>
    public static implicit operator FCapsule2(FCollider c) => new(
        new FSegment2(c.First, new FVector2(Fixed.FromRaw(c.x2), Fixed.FromRaw(c.y2)), Fixed.FromRaw(c.e)), Fixed.FromRaw(c.r));

    /// <summary>
    /// x2, y2 and e stay 0 for a circle.
    /// </summary>
    public static implicit operator FCollider(FCircle2 c) => new()
    {
        Kind = FColliderKind.Circle,
        x1 = c.Origin.x.RawValue,
        y1 = c.Origin.y.RawValue,
        r = c.Radius.RawValue,
    };

    public static implicit operator FCollider(FCapsule2 c) => new()
    {
        Kind = FColliderKind.Capsule,
        x1 = c.Segment.Center.x.RawValue,
        y1 = c.Segment.Center.y.RawValue,
        x2 = c.Segment.Direction.x.RawValue,
        y2 = c.Segment.Direction.y.RawValue,
        r = c.Radius.RawValue,
        e = c.Segment.Extent.RawValue,
    };

    /// <summary>
    /// A capsule's bounds enclose the circles round its two ends. None or an unknown kind gives a
    /// circle of radius 0 at (0, 0).
    /// </summary>
    public static FCircle2 GetBounds(FCollider c) => c.Kind switch
    {
        FColliderKind.Circle => c,
        FColliderKind.Capsule => FCircle2.Include((FCapsule2)c),
        _ => default,
    };

    public static FCircle2 GetBounds(List<FCollider> list)
    {
        // Without this an empty list would fail at list[0].
        if (list.Count == 0)
            return default;
        FCircle2 bounds = list[0]; // of a capsule only its middle
        for (int i = 1; i < list.Count; i++)
            bounds = FCircle2.Include(bounds, GetBounds(list[i]));
        return bounds;
    }

    /// <summary>
    /// A capsule against a circle swaps the two, since the mixed test takes the circle first. None
    /// meets nothing.
    /// </summary>
    public static bool Test(FCollider c1, FCollider c2) => (c1.Kind, c2.Kind) switch
    {
        (FColliderKind.Circle, FColliderKind.Circle) => ZMath.IsIntersect((FCircle2)c1, (FCircle2)c2),
        (FColliderKind.Circle, FColliderKind.Capsule) => ZMath.IsIntersect((FCircle2)c1, (FCapsule2)c2),
        (FColliderKind.Capsule, FColliderKind.Circle) => ZMath.IsIntersect((FCircle2)c2, (FCapsule2)c1),
        (FColliderKind.Capsule, FColliderKind.Capsule) => ZMath.IsIntersect((FCapsule2)c1, (FCapsule2)c2),
        _ => false,
    };
}
