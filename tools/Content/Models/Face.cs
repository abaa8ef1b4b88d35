using System.Numerics;

namespace Zentor.Content.Models;

/// <summary>
/// A flat convex polygon; seen from outside its points run anticlockwise in a right-handed frame. All its corners have the same
/// normal, so it looks flat.
/// </summary>
public sealed record Face(Vector3[] Points, Paint Paint)
{
    public Vector3 Tint { get; init; } = Vector3.One;

    /// <summary>Middle of the ball this face is part of. Clouds and smoke fade by the ball's roundness, not by their facets.</summary>
    public Vector3? Heart { get; init; }

    /// <summary>Newell's sum: right for bent quads too, so a bent quad still shades as one plate. Its length is twice the area.</summary>
    public Vector3 Area
    {
        get
        {
            Vector3 sum = Vector3.Zero;
            for (int i = 0; i < Points.Length; i++)
                sum += Vector3.Cross(Points[i], Points[(i + 1) % Points.Length]);
            return sum;
        }
    }

    public Vector3 Normal => Vector3.Normalize(Area);
    public Vector3 Centre => Points.Aggregate(Vector3.Zero, (sum, point) => sum + point) / Points.Length;

    public Face Flipped() => this with { Points = [.. Points.Reverse()] };

    /// <summary>Makes a face without its duplicate points. Null when no area is left.</summary>
    public static Face? Of(Paint paint, params Vector3[] points)
    {
        var kept = new List<Vector3>(points.Length);
        foreach (Vector3 point in points)
            if (kept.Count == 0 || Vector3.DistanceSquared(kept[^1], point) > 1e-7f)
                kept.Add(point);
        while (kept.Count > 1 && Vector3.DistanceSquared(kept[0], kept[^1]) <= 1e-7f)
            kept.RemoveAt(kept.Count - 1);
        var face = new Face([.. kept], paint);
        return kept.Count >= 3 && face.Area.LengthSquared() > 1e-8f ? face : null;
    }

    /// <summary>Cuts the face along a plane into the part in front of it and the part behind.</summary>
    public (Face? Front, Face? Back) Cut(Vector3 normal, float distance)
    {
        var front = new List<Vector3>();
        var back = new List<Vector3>();
        for (int i = 0; i < Points.Length; i++)
        {
            Vector3 a = Points[i], b = Points[(i + 1) % Points.Length];
            float da = Vector3.Dot(a, normal) - distance, db = Vector3.Dot(b, normal) - distance;
            if (da >= 0) front.Add(a);
            if (da <= 0) back.Add(a);
            if (da * db < 0)
            {
                Vector3 cut = Vector3.Lerp(a, b, da / (da - db));
                front.Add(cut);
                back.Add(cut);
            }
        }

        return (Piece(front), Piece(back));

        Face? Piece(List<Vector3> points) => Of(Paint, [.. points]) is { } piece ? this with { Points = piece.Points } : null;
    }

    /// <summary>Cuts out the part that lies in front of all planes.</summary>
    public (Face? Inside, List<Face> Others) Within(params (Vector3 Normal, float Distance)[] planes)
    {
        Face? inside = this;
        var rest = new List<Face>();
        foreach ((Vector3 normal, float distance) in planes)
        {
            if (inside == null)
                break;
            (Face? front, Face? back) = inside.Cut(normal, distance);
            inside = front;
            if (back != null)
                rest.Add(back);
        }

        return (inside, rest);
    }
}
