using System.Numerics;

namespace Zentor.Engine;

/// <summary>A box that turns and grows with its object. It only answers queries: there is no physics.</summary>
public sealed class BoxCollider : Component
{
    public Vector3 Centre { get; set; }

    public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>Where a ray enters the box, if it does so within the distance.</summary>
    public bool Meets(Ray ray, float within, out Vector3 point)
    {
        point = default;
        if (!Matrix4x4.Invert(Transform.LocalToWorld, out Matrix4x4 back))
            return false;
        Vector3 from = Vector3.Transform(ray.Origin, back) - Centre, way = Vector3.TransformNormal(ray.Way, back), half = Size / 2;
        float enter = 0, leave = within;
        for (int axis = 0; axis < 3; axis++)
        {
            if (MathF.Abs(way[axis]) < 1e-9f)
            {
                if (MathF.Abs(from[axis]) > half[axis])
                    return false;
                continue;
            }

            float a = (-half[axis] - from[axis]) / way[axis], b = (half[axis] - from[axis]) / way[axis];
            enter = MathF.Max(enter, MathF.Min(a, b));
            leave = MathF.Min(leave, MathF.Max(a, b));
        }

        point = ray.At(enter);
        return enter <= leave;
    }

    /// <summary>The nearest point of the box; a point inside is its own nearest.</summary>
    public Vector3 ClosestTo(Vector3 point)
    {
        Vector3 half = Size / 2;
        return Transform.ToWorld(Vector3.Clamp(Transform.ToLocal(point), Centre - half, Centre + half));
    }
}
