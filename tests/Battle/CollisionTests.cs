/*
 * Checks contact between shapes and entities, the search for near entities and the lists by layer,
 * without a battle or a design document. Expected results are worked out by hand or come from a
 * slower exhaustive search that the quick code has to agree with. Entities are built bare by the
 * helper Entity, and random positions come from a fixed seed, so a failure can be repeated.
 * Collide remembers shapes until NewCacheVersion is called, which matters to a test that moves an
 * entity.
 */
using System.Numerics;

namespace Zentor.Battle.Tests;

public sealed class CollisionTests
{
    private static FCollider Circle(double x, double y, double radius) => new FCircle2(new(x, y), radius);

    private static FCollider Capsule(double x0, double y0, double x1, double y1, double radius) =>
        new FCapsule2(new FSegment2(new(x0, y0), new(x1, y1)), radius);

    /// <summary>
    /// Shapes are given relative to the entity's position. Bounds stay unset, so the shapes alone
    /// decide until a test sets them.
    /// </summary>
    private static ZEntity Entity(double x, double y, params FCollider[] shapes)
    {
        var e = new ZEntity { Transform = new ZTransform { _localPosition = new(x, y) }, Collider = new ZCollider { Layer = 1 } };
        e.Collider.Colliders!.AddRange(shapes);
        return e;
    }

    /// <summary>Fixed point and single precision give the same results, for both orders of the two shapes.</summary>
    [Fact]
    public void Contacts()
    {
        // Shapes touch when the distance is at most the sum of the radii. The circle beside the
        // beam is 1.5 away, exactly 0.5 + 1, and counts; the one off its end is 4.6 - 3 = 1.6 away
        // and doesn't. The corners are about 1.41 apart in one case and 0.71 in the other, against
        // a sum of 1.
        FCollider beam = Capsule(-3, 0, 3, 0, 0.5);
        (string What, bool Expected, FCollider A, FCollider B)[] cases =
        [
            ("circles that touch", true, Circle(0, 0, 1), Circle(2, 0, 1)),
            ("circles apart", false, Circle(0, 0, 1), Circle(2.01, 0, 1)),
            ("a circle beside a beam", true, beam, Circle(1, 1.5, 1)),
            ("a circle off its end", false, beam, Circle(4.6, 0, 1)),
            ("crossing beams", true, beam, Capsule(0, -3, 0, 3, 0.1)),
            ("beams side by side", false, beam, Capsule(-3, 1.2, 3, 1.2, 0.6)),
            ("end to side", true, beam, Capsule(0, 0.9, 2, 4, 0.5)),
            ("corner to corner", false, beam, Capsule(4, 1, 6, 3, 0.5)),
            ("corner to corner, closer", true, beam, Capsule(3.5, 0.5, 6, 3, 0.5)),
            ("nothing", false, Circle(0, 0, 1), default),
        ];
        Assert.All(cases, c =>
        {
            Assert.True(c.Expected == FCollider.Test(c.A, c.B) && c.Expected == FCollider.Test(c.B, c.A), c.What);
            Assert.True(c.Expected == ZCollisionHandler.Collide(Entity(0, 0, c.A), Entity(0, 0, c.B)), $"{c.What}, as entities");
        });
    }

    [Fact]
    public void Distances_agree_with_a_fine_search()
    {
        var random = new System.Random(1);
        for (int i = 0; i < 200; i++)
        {
            FSegment2 a = new(Point(), Point()), b = new(Point(), Point());
            double nearest = double.MaxValue;
            for (int s = 0; s <= 60; s++)
            {
                for (int t = 0; t <= 60; t++)
                    nearest = Math.Min(nearest,
                        Vector2.DistanceSquared(Vector2.Lerp(a.P0, a.P1, s / 60f), Vector2.Lerp(b.P0, b.P1, t / 60f)));
            }

            double single = ZMath.GetSquaredDistanceNative((Segment2)a, (Segment2)b);
            // Sampled points can't be nearer than the true nearest ones, so the result may lie
            // clearly below the search but above it only by rounding.
            Assert.InRange(single, nearest - 0.15, nearest + 0.001);
            Assert.Equal(single, (double)ZMath.GetSquaredDistance(a, b), 1);
        }

        FVector2 Point() => new(random.NextDouble() * 6 - 3, random.NextDouble() * 6 - 3);
    }

    [Fact]
    public void A_bounding_circle_holds_both()
    {
        FCircle2 both = FCircle2.Include(new FCircle2(new(0, 0), 1), new FCircle2(new(4, 0), 1));
        // The two circles reach from x = -1 to 5, which gives the centre 2 and the radius 3.
        Assert.Equal(new FVector2(2, 0), both.Origin);
        Assert.Equal(3, (double)both.Radius);
        // The small circle lies inside the large one, which must not grow.
        Assert.Equal(5, (double)FCircle2.Include(new FCircle2(new(1, 0), 1), new FCircle2(new(0, 0), 5)).Radius);
        Assert.Equal(0, (double)FCollider.GetBounds([]).Radius);
    }

    [Fact]
    public void Bounds_that_miss_decide_and_shapes_stay_for_a_frame()
    {
        ZEntity a = Entity(0, 0, Circle(0, 0, 1)), b = Entity(1.5, 0, Circle(0, 0, 1));
        Assert.True(ZCollisionHandler.Collide(a, b));
        b.Transform!._localPosition.x = 50;
        Assert.True(ZCollisionHandler.Collide(a, b)); // as first seen in this frame
        ZCollisionHandler.NewCacheVersion();
        Assert.False(ZCollisionHandler.Collide(a, b));

        b.Transform._localPosition.x = 1.5;
        ZCollisionHandler.NewCacheVersion();
        // The bounds reach 0.5 + 0.5 = 1, less than the distance of 1.5, so they rule out a
        // contact that the shapes of radius 1 would have. Once one side has no bounds, the shapes
        // decide again.
        a.Collider!.Bounds = b.Collider!.Bounds = new FCircle2(default, 0.5);
        Assert.False(ZCollisionHandler.Collide(a, b));
        b.Collider.Bounds = default;
        Assert.True(ZCollisionHandler.Collide(a, b));
    }

    /// <summary>More entities than a machine word has bits, some of them far outside the plane, some that join later.</summary>
    [Fact]
    public void Nobody_who_touches_is_overlooked()
    {
        var random = new System.Random(1);
        var collisions = new ZCollisionHandler(new MinMax<FVector2>(new(-4, -8), new(4, 8)));
        var all = new List<ZEntity>();
        int contacts = 0, near = 0;
        // 60 entities fit into 64 bits and 200 don't. The second round also asks for the early
        // ones again after others have joined.
        foreach (int count in new[] { 60, 200 })
        {
            while (all.Count < count)
            {
                // Each tenth entity may be up to 40 from the middle on each axis, the others up to
                // 10, while the plane ends at 4 and 8.
                double spread = all.Count % 10 == 0 ? 40 : 10;
                ZEntity e = Entity(Place(spread), Place(spread), Circle(0, 0, 0.2), Capsule(0, 0, Place(2), Place(2), 0.1));
                all.Add(e);
                collisions.Add(e);
            }

            foreach (ZEntity asker in all)
            {
                var found = new List<ZEntity>();
                collisions.AddNear(asker, 0, found);
                near += found.Count;
                found.RemoveAll(e => !ZCollisionHandler.Collide(asker, e));
                contacts += found.Count;
                // Compares the order too, so AddNear has to list entities in the order in which
                // they joined, each once. The asker touches itself and is expected in its own
                // list.
                Assert.Equal(all.Where(e => ZCollisionHandler.Collide(asker, e)), found);
            }
        }

        Assert.InRange(near, contacts, 2 * contacts); // the table must sort most entities out, not leave them to the exact test

        double Place(double spread) => (random.NextDouble() - 0.5) * 2 * spread;
    }

    [Fact]
    public void Entities_are_filed_by_layer_until_they_are_gone()
    {
        var list = new ZLayeredEntityList();
        ZEntity first = Entity(0, 0), second = Entity(0, 0);
        // The number is a set of bits: 5 files the first entity under layers 0 and 2, and 4 files
        // the second under layer 2 only. Layer 1 gets nobody, so its list stays null, while the
        // emptied layer 0 keeps an empty list.
        list.Add(first, 5);
        list.Add(second, 4);
        first.Phases = ZEntityPhases.Disposed;
        list.CleanupDisposed();
        Assert.Equal([first, second], list.Layers[2]!); // the layer isn't marked yet, so it wasn't cleaned
        list.MarkDisposed(5);
        list.CleanupDisposed();
        Assert.Equal([second], list.Layers[2]!);
        Assert.Empty(list.Layers[0]!);
        Assert.Null(list.Layers[1]);
    }
}
