/*
 * Checks how a visual's colliders become flat shapes: height is dropped, scale counts, and a
 * circle of radius Extend stands in when there are no colliders.
 */
using System.Numerics;
using Zentor.Battle;
using Zentor.Game.BattleView;

namespace Zentor.Game.Tests.BattleView;

public sealed class OutlineTests
{
    [Fact]
    public void A_template_s_outline_is_what_it_draws_seen_from_above()
    {
        using var world = new World();
        SceneObject visual = SceneObject.Create("visual"), nose = SceneObject.Create("nose", visual);
        ZEntityBehaviourExtensions notes = SceneObject.Create("notes", visual).Add<ZEntityBehaviourExtensions>();
        notes.Extend = 1.5f;
        Assert.Equal([new FCircle2(FVector2.zero, 1.5f)], notes.GetColliders().Select(shape => (FCircle2)shape)); // nothing is drawn

        nose.Transform.LocalPosition = new Vector3(1, 5, 3);
        nose.Transform.LocalScale = new Vector3(2);
        nose.Add<SphereCollider>().Radius = 0.5f;
        CapsuleCollider hull = visual.Add<CapsuleCollider>();
        hull.Radius = 1;
        hull.Height = 6;
        hull.Direction = 2;
        CapsuleCollider skewed = visual.Add<CapsuleCollider>();
        // Only 0, 1 and 2 name an axis, so this capsule must yield no shape.
        skewed.Direction = 3;

        FCollider[] shapes = notes.GetColliders();
        Assert.Equal([FColliderKind.Capsule, FColliderKind.Circle], shapes.Select(shape => shape.Kind));
        // The hull lies along z. Half its height less the radius, 6 / 2 - 1 = 2, is how far the
        // segment reaches each way.
        Assert.Equal((new FVector2(0, -2), new FVector2(0, 2), (Fixed)1),
            (((FCapsule2)shapes[0]).Segment.P0, ((FCapsule2)shapes[0]).Segment.P1, ((FCapsule2)shapes[0]).Radius));
        // Position (1, 5, 3) loses its height, and the radius is 0.5 * 2 = 1.
        Assert.Equal(new FCircle2(new FVector2(1, 3), 1), (FCircle2)shapes[1]);
    }
}
