using System.Numerics;
using Zentor.Battle;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// Notes of a template's author: the outline for the entity's row of the design data, and where its equipment sits. It stands on an
/// object of its own, which battles leave out.
/// </summary>
public sealed class ZEntityBehaviourExtensions : Component
{
    /// <summary>The outline's radius when the template draws none.</summary>
    public float Extend { get; set; }

    [FromTemplate(Optional = true)] public SceneObject[] EquippedPoints { get; set; } = [];

    /// <summary>The outline that the template draws, seen from above.</summary>
    public FCollider[] GetColliders()
    {
        SceneObject root = Object;
        while (root.Parent is { } parent)
            root = parent;
        List<FCollider> found = [];
        foreach (Component part in root.AllBelow<Component>())
        {
            if (part is SphereCollider ball)
                found.Add(new FCircle2(OnPlane(ball, ball.Center), ball.Radius * WidthOf(ball)));
            if (part is not CapsuleCollider { Direction: >= 0 and <= 2 } rod)
                continue;
            Vector3 half = new() { [rod.Direction] = (rod.Height / 2) - rod.Radius };
            found.Add(new FCapsule2(new FSegment2(OnPlane(rod, rod.Center - half), OnPlane(rod, rod.Center + half)),
                rod.Radius * WidthOf(rod)));
        }

        return found.Count > 0 ? [.. found] : [new FCircle2(FVector2.zero, Extend)];
    }

    private static FVector2 OnPlane(Component collider, Vector3 local)
    {
        Vector3 at = collider.Transform.ToWorld(local);
        return new FVector2(at.X, at.Z);
    }

    private static float WidthOf(Component collider) => Vector3.TransformNormal(Vector3.UnitX, collider.Transform.LocalToWorld).Length();
}
