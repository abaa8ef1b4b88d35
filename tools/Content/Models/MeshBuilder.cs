/*
 * Turns faces into a plain list of vertices, three to a triangle, with no index list. Outwards
 * first sums the face normals that meet at each place; Build then cuts up each face and looks its
 * corners up through the same Key. The caller's open values must run parallel to the faces and
 * their points.
 */
using System.Numerics;
using Zentor.Engine;

namespace Zentor.Content.Models;

/// <summary>Cuts faces into triangles. One normal for all corners of a face is what makes it flat.</summary>
public static class MeshBuilder
{
    public static MeshVertex[] Build(IReadOnlyList<Face> faces, IReadOnlyList<float[]> open)
    {
        var vertices = new List<MeshVertex>(faces.Count * 6);
        Dictionary<Vector3, Vector3> outwards = Outwards(faces);
        for (int f = 0; f < faces.Count; f++)
        {
            Face face = faces[f];
            Vector3 normal = face.Normal;
            uint tint = new Colour(face.Tint.X, face.Tint.Y, face.Tint.Z).Packed;
            // A fan from corner 0, which needs a convex face: five points give (0,1,2), (0,2,3)
            // and (0,3,4).
            for (int i = 1; i < face.Points.Length - 1; i++)
            {
                Add(0);
                Add(i);
                Add(i + 1);
            }

            void Add(int corner) => vertices.Add(new MeshVertex(
                face.Points[corner],
                face.Heart is { } heart ? Vector3.Normalize(face.Points[corner] - heart) : normal,
                outwards[Key(face.Points[corner])],
                (int)face.Paint,
                open[f][corner],
                tint));
        }

        return [.. vertices];
    }

    /// <summary>Corners that lie together must move together, or the shell would burst at its edges.</summary>
    private static Dictionary<Vector3, Vector3> Outwards(IReadOnlyList<Face> faces)
    {
        var sums = new Dictionary<Vector3, Vector3>();
        foreach (Face face in faces)
        {
            foreach (Vector3 point in face.Points)
                sums[Key(point)] = sums.GetValueOrDefault(Key(point)) + face.Normal;
        }

        // Normals that cancel out, as on the two sides of a thin plate, give zero, where Normalize
        // would give NaN.
        return sums.ToDictionary(sum => sum.Key, sum => sum.Value.LengthSquared() < 1e-6f ? Vector3.Zero : Vector3.Normalize(sum.Value));
    }

    /// <summary>
    /// Rounds to 1/2000 of a unit, so x 1.00001 and x 1 both give 2000 and share an entry. The
    /// result is a key, not a position.
    /// </summary>
    private static Vector3 Key(Vector3 point) => new(MathF.Round(point.X * 2000), MathF.Round(point.Y * 2000), MathF.Round(point.Z * 2000));
}
