using System.Numerics;

namespace Zentor.Content.Models;

/// <summary>
/// Paints a band across all faces that look up. The faces are cut along the band's edges, so a livery needs no texture, has sharp
/// edges at any size and can't flicker against the skin below it.
/// </summary>
public static class Marks
{
    public static void Apply(List<Face> faces, Row mark)
    {
        Paint paint = Palette.Parse(mark.Word ?? "accent");
        float slope = MathF.Tan(mark.Or(4, 0) * MathF.PI / 180);
        foreach (int side in (int[])[1, -1])
        {
            var along = new Vector3(side * slope, 0, 1); // leans back as a swept wing does
            foreach (Face face in faces.ToArray())
            {
                if (face.Paint is not (Paint.Hull or Paint.Panel or Paint.Trim) || face.Normal.Y < 0.15f)
                    continue;
                (Face? inside, List<Face> rest) = face.Within(
                    (along, mark[0]), (-along, -mark[1]), (new(side, 0, 0), mark.Or(2, 0)), (new(-side, 0, 0), -mark.Or(3, 100)));
                if (inside == null)
                    continue;
                faces.Remove(face);
                faces.AddRange(rest);
                faces.Add(inside with { Paint = paint });
            }
        }
    }
}
