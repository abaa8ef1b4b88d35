/*
 * Tells whether a sphere touches the camera's view, by its signed distance from six planes taken
 * from the matrix.
 */
using System.Numerics;

namespace Zentor.Engine.Desktop;

/// <summary>The space that a camera can see: within six planes, or four where depth doesn't matter.</summary>
internal readonly struct Frustum
{
    private readonly Vector4 _left, _right, _bottom, _top, _near, _far;

    public Frustum(in Matrix4x4 m)
    {
        // Points are multiplied as rows, so each column yields one clip coordinate. A point is
        // inside while -w <= x <= w, hence the sums and differences below.
        var x = new Vector4(m.M11, m.M21, m.M31, m.M41);
        var y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        var z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        var w = new Vector4(m.M14, m.M24, m.M34, m.M44);
        _left = Scaled(w + x);
        _right = Scaled(w - x);
        _bottom = Scaled(w + y);
        _top = Scaled(w - y);
        _near = Scaled(w + z);
        _far = Scaled(w - z);
    }

    public bool Sees(Vector3 at, float radius)
    {
        var point = new Vector4(at, 1);
        return Vector4.Dot(_left, point) > -radius && Vector4.Dot(_right, point) > -radius
            && Vector4.Dot(_bottom, point) > -radius && Vector4.Dot(_top, point) > -radius
            && Vector4.Dot(_near, point) > -radius && Vector4.Dot(_far, point) > -radius;
    }

    /// <summary>
    /// Unit length makes the dot product a distance that can be compared with a radius. The lower
    /// bound avoids dividing by zero: (0, 0, 0, 1) becomes 1e9 everywhere and hides nothing.
    /// </summary>
    private static Vector4 Scaled(Vector4 plane) => plane / MathF.Max(new Vector3(plane.X, plane.Y, plane.Z).Length(), 1e-9f);
}
