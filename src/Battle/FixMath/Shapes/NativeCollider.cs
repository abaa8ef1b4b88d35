/*
 * Carries a circle or a capsule for contact tests and converts it to and from Circle2 and
 * Capsule2. Kind tells which fields count: a circle uses p1 and r, a capsule p2 and e as well.
 * Test picks the ZMath test by the kinds of both colliders, and the GetBounds of a single collider
 * picks its conversion the same way. The conversions to the shapes don't check Kind.
 */
using System.Numerics;

namespace Zentor.Battle;

/// <summary>A circle or a capsule on the battle plane, in the single precision in which contacts are tested.</summary>
public struct NativeCollider
{
    public FColliderKind Kind;

    /// <summary>The circle's origin or the capsule's centre.</summary>
    public Vector2 p1;

    /// <summary>The capsule's direction.</summary>
    public Vector2 p2;

    public float r;

    /// <summary>The capsule's extent.</summary>
    public float e;

    public static implicit operator Circle2(NativeCollider c) => new(c.p1, c.r);

    /// <summary>
    /// The ends aren't stored; Segment2 derives them from p1, p2 and e.
    /// </summary>
    public static implicit operator Capsule2(NativeCollider c) => new(new Segment2(c.p1, c.p2, c.e), c.r);

    /// <summary>
    /// p2 and e stay 0, as a circle has neither direction nor extent.
    /// </summary>
    public static implicit operator NativeCollider(Circle2 c) => new() { Kind = FColliderKind.Circle, p1 = c.Origin, r = c.Radius };

    public static implicit operator NativeCollider(Capsule2 c) => new()
    {
        Kind = FColliderKind.Capsule,
        p1 = c.Segment.Center,
        p2 = c.Segment.Direction,
        r = c.Radius,
        e = c.Segment.Extent,
    };

    /// <summary>
    /// A kind other than circle and capsule gives a circle of radius 0 at the origin.
    /// </summary>
    public static Circle2 GetBounds(NativeCollider c) => c.Kind switch
    {
        FColliderKind.Circle => c,
        FColliderKind.Capsule => Circle2.Include((Capsule2)c),
        _ => default,
    };

    public static Circle2 GetBounds(List<NativeCollider> list)
    {
        // An empty list gives the default circle instead of failing at list[0].
        if (list.Count == 0)
            return default;
        Circle2 bounds = list[0];
        for (int i = 1; i < list.Count; i++)
            bounds = Circle2.Include(bounds, GetBounds(list[i]));
        return bounds;
    }

    /// <summary>
    /// The colliders come by reference and can't be reassigned here. A pair with None in it gives
    /// false.
    /// </summary>
    public static bool Test(in NativeCollider c1, in NativeCollider c2)
    {
        if (c1.Kind == FColliderKind.Circle)
        {
            return c2.Kind switch
            {
                FColliderKind.Circle => ZMath.IsIntersect((Circle2)c1, (Circle2)c2),
                FColliderKind.Capsule => ZMath.IsIntersect((Circle2)c1, (Capsule2)c2),
                _ => false,
            };
        }

        if (c1.Kind == FColliderKind.Capsule)
        {
            // The mixed test takes the circle first, so the two change places.
            return c2.Kind switch
            {
                FColliderKind.Circle => ZMath.IsIntersect((Circle2)c2, (Capsule2)c1),
                FColliderKind.Capsule => ZMath.IsIntersect((Capsule2)c1, (Capsule2)c2),
                _ => false,
            };
        }

        return false;
    }
}
