using System.Numerics;

namespace Zentor.Engine;

/// <summary>From the left-handed world to a picture whose corners are (-1, -1) and (1, 1), depth from -1 to 1.</summary>
public static class Projection
{
    /// <param name="shape">The picture's width for a height of 1.</param>
    public static Matrix4x4 Of(View view, float shape) => Of(view.Eye, view.Facing, view.FieldOfView, shape, view.Near, view.Far);

    public static Matrix4x4 Of(Vector3 eye, Quaternion facing, float fieldOfView, float shape, float near, float far)
    {
        float tall = 1 / MathF.Tan(fieldOfView * MathF.PI / 360), depth = far - near;
        var lens = new Matrix4x4(
            tall / shape, 0, 0, 0,
            0, tall, 0, 0,
            0, 0, (far + near) / depth, 1,
            0, 0, -2 * far * near / depth, 0);
        return Matrix4x4.CreateTranslation(-eye) * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(facing)) * lens;
    }

    /// <summary>The turn that looks from one point to another, with the height axis up in the picture.</summary>
    public static Quaternion Looking(Vector3 from, Vector3 to)
    {
        Vector3 way = Vector3.Normalize(to - from);
        float pitch = MathF.Asin(Math.Clamp(-way.Y, -1, 1)), yaw = MathF.Atan2(way.X, way.Z);
        return Angles.Turned(new Vector3(pitch, yaw, 0));
    }
}
