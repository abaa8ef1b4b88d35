using System.Numerics;

namespace Zentor.Engine;

/// <summary>Degrees to rotations and back.</summary>
public static class Angles
{
    private const float Degree = MathF.PI / 180;

    public static Quaternion ToRotation(Vector3 degrees) => Turned(degrees * Degree);

    /// <summary>First about the way ahead, then nose up or down, then to the side.</summary>
    public static Quaternion Turned(Vector3 radians)
    {
        // Written out: the library's own function has the runtime compile parts of it some seconds into a battle.
        (float sx, float cx) = MathF.SinCos(radians.X / 2);
        (float sy, float cy) = MathF.SinCos(radians.Y / 2);
        (float sz, float cz) = MathF.SinCos(radians.Z / 2);
        return new Quaternion(cy * sx * cz + sy * cx * sz, sy * cx * cz - cy * sx * sz,
            cy * cx * sz - sy * sx * cz, cy * cx * cz + sy * sx * sz);
    }

    /// <summary>Each angle from 0 to 360.</summary>
    public static Vector3 FromRotation(Quaternion q)
    {
        float sine = Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1);
        float x = MathF.Asin(sine), y, z;
        if (MathF.Abs(sine) > 0.99999f)
        {
            // Looking straight up or down, two angles turn about the same line: give all of it to y.
            y = 2 * MathF.Atan2(q.Y, q.W);
            z = 0;
        }
        else
        {
            y = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y));
            z = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        }

        return new Vector3(Round(x / Degree), Round(y / Degree), Round(z / Degree));

        static float Round(float angle) => angle < -0.0001f ? angle + 360 : MathF.Max(angle, 0);
    }
}
