using System.Numerics;

namespace Zentor.Content.Models;

/// <summary>Turns single parts into closed shells of faces, still in the part's own frame.</summary>
public static class Shapes
{
    /// <summary>Right half of each cross-section, from the top round to the bottom, in a square from -1 to 1.</summary>
    private static readonly Dictionary<string, Vector2[]> _sections = new()
    {
        ["round"] = [new(0.42f, 1), new(1, 0.42f), new(1, -0.42f), new(0.42f, -1)],
        ["smooth"] = [new(0.27f, 1), new(0.72f, 0.72f), new(1, 0.27f), new(1, -0.27f), new(0.72f, -0.72f), new(0.27f, -1)],
        ["disc"] = [.. Enumerable.Range(0, 16).Select(i => (i + 0.5f) * MathF.PI / 16)
            .Select(angle => new Vector2(MathF.Sin(angle), MathF.Cos(angle)))],
        ["chine"] = [new(0.22f, 1), new(0.62f, 0.45f), new(1, -0.12f), new(0.55f, -1)],
        ["ridge"] = [new(0, 1), new(0.55f, 0.2f), new(1, -0.3f), new(0.5f, -1)],
        ["slab"] = [new(0.74f, 1), new(1, 0.55f), new(1, -0.55f), new(0.74f, -1)],
        ["box"] = [new(1, 1), new(1, -1)],
        ["glass"] = [new(0.3f, 1), new(0.78f, 0.5f), new(1, -0.6f), new(0.9f, -1)],
        ["keel"] = [new(0.9f, 1), new(1, 0.75f), new(0.8f, -0.2f), new(0.35f, -1)],
    };

    public static IEnumerable<Face> Body(PartDescription part, Row[] rows)
    {
        Vector2[] section = Ring(part.Shape ?? "round");
        var rings = rows.Select(row => section.Select(p => new Vector3(
            p.X * row[1] / 2, float.Lerp(row[3], row[2], (p.Y + 1) / 2), row[0])).ToArray()).ToList();
        return Loft(rings, rows, part, Paint.Hull);
    }

    public static IEnumerable<Face> Tower(PartDescription part, Row[] rows)
    {
        Vector2[] section = Ring(part.Shape ?? "box");
        var rings = rows.Select(row => section.Select(p => new Vector3(
            p.X * row[1] / 2, row[0], p.Y * row.Or(2, row[1]) / 2 + row.Or(3, 0))).ToArray()).ToList();
        return Loft(rings, rows, part, Paint.Hull);
    }

    public static IEnumerable<Face> Box(PartDescription part, float[] size) => Tower(part,
    [
        new Row([0, size[0], size[2]], null),
        new Row([size[1], size[0] * part.Taper, size[2] * part.Taper], null),
    ]);

    /// <summary>Petals of metal, a dark throat, and fire at its end.</summary>
    public static IEnumerable<Face> Nozzle(PartDescription part, float[] size)
    {
        (float w, float h, float l) = (size[0], size[1] / 2, size[2]);
        return Body(part with { Paint = ["metal"] },
        [
            new Row([0, w * 0.9f, h * 0.9f, -h * 0.9f], null),
            new Row([-l * 0.3f, w, h, -h], null),
            new Row([-l, w * 0.8f, h * 0.8f, -h * 0.8f], null),
            new Row([-l, w * 0.66f, h * 0.66f, -h * 0.66f], "dark"),
            new Row([-l * 0.6f, w * 0.5f, h * 0.5f, -h * 0.5f], "glow"),
        ]);
    }

    /// <summary>An open mouth with a lip; the rest of the duct is hidden in the fuselage or closed by its taper.</summary>
    public static IEnumerable<Face> Intake(PartDescription part, float[] size)
    {
        (float w, float h, float l) = (size[0], size[1] / 2, size[2]);
        float lean = MathF.Tan(part.Rake * MathF.PI / 180);
        var shell = Body(part with { Shape = part.Shape ?? "slab" },
        [
            new Row([-l, w * 0.6f, h * 0.5f, -h * 0.7f], null),
            new Row([-l * 0.55f, w, h, -h], null),
            new Row([0, w, h, -h], "trim"),
            new Row([0.001f, w * 0.8f, h * 0.8f, -h * 0.8f], "dark"),
            new Row([-l * 0.25f, w * 0.7f, h * 0.7f, -h * 0.7f], "dark"),
        ]);
        return shell.Select(face => face with
        {
            Points = [.. face.Points.Select(p => p with { Z = p.Z + (p.Z > -l * 0.3f ? p.Y * lean : 0) })],
        });
    }

    /// <summary>Six-sided section: leading strip, skin, flap, above and below. Panels chain from the root outwards.</summary>
    public static IEnumerable<Face> Wing(PartDescription part, Row[] panels)
    {
        string[] paint = part.Paint.Length == 3 ? part.Paint : ["trim", part.Paint.ElementAtOrDefault(0) ?? "hull", "panel"];
        (float lead, float flap) = (part.Edges[0], part.Edges[1]);

        Vector3 edge = Vector3.Zero;
        float chord = part.Chord;
        Vector3[] inner = Slice(edge, chord, panels[0][3]);
        var faces = new List<Face?> { Face.Of(Palette.Parse(paint[1]), inner) };
        for (int i = 0; i < panels.Length; i++)
        {
            Row panel = panels[i];
            float rise = panel[3] * MathF.PI / 180, sweep = panel[2] * MathF.PI / 180;
            edge += panel[0] * new Vector3(MathF.Cos(rise), MathF.Sin(rise), -MathF.Tan(sweep));
            chord = panel[1];
            float tilt = i + 1 < panels.Length ? (panel[3] + panels[i + 1][3]) / 2 : panel[3]; // halfway at a kink, so that panels meet
            Vector3[] outer = Slice(edge, chord, tilt);
            for (int k = 0; k < 6; k++)
            {
                string role = panel.Word ?? paint[k is 0 or 5 ? 0 : k is 1 or 4 ? 1 : 2];
                faces.Add(Face.Of(Palette.Parse(role), inner[k], inner[(k + 1) % 6], outer[(k + 1) % 6], outer[k]));
            }

            inner = outer;
        }

        faces.Add(Face.Of(Palette.Parse(panels[^1].Word ?? paint[0]), [.. inner.Reverse()]));
        return Outwards(faces);

        Vector3[] Slice(Vector3 at, float depth, float tilt)
        {
            float angle = tilt * MathF.PI / 180, half = MathF.Max(part.Thick * depth, 0.07f) / 2;
            Vector3 up = new(-MathF.Sin(angle) * half, MathF.Cos(angle) * half, 0);
            Vector3 Back(float share) => at - new Vector3(0, 0, depth * share);
            return [Back(0), Back(lead) + up, Back(flap) + up, Back(1), Back(flap) - up, Back(lead) - up];
        }
    }

    private static Vector2[] Ring(string name)
    {
        if (!_sections.TryGetValue(name, out Vector2[]? half))
            throw new InvalidDataException($"no cross-section '{name}'");
        return [.. half, .. half.Where(p => p.X > 0).Reverse().Select(p => new Vector2(-p.X, p.Y))];
    }

    /// <summary>Joins each ring to the next with quads and closes the ends. A ring's word paints the strip that follows it.</summary>
    private static IEnumerable<Face> Loft(List<Vector3[]> rings, Row[] rows, PartDescription part, Paint usual)
    {
        var faces = new List<Face?>();
        int strips = part.Hollow ? rings.Count : rings.Count - 1;
        for (int i = 0; i < strips; i++)
        {
            Vector3[] a = rings[i], b = rings[(i + 1) % rings.Count];
            for (int k = 0; k < a.Length; k++)
                faces.Add(Face.Of(Word(i), a[k], a[(k + 1) % a.Length], b[(k + 1) % b.Length], b[k]));
        }

        if (!part.Hollow)
        {
            faces.Add(Face.Of(Word(0), [.. rings[0].Reverse()]));
            faces.Add(Face.Of(Word(rows.Length - 1), rings[^1]));
        }

        // Without a paint of its own a face is painted by its direction: up, sideways or down.
        Paint[] paint = part.Paint.Length == 0 ? [usual] : [.. part.Paint.Select(Palette.Parse)];
        return Outwards(faces).Select(face => face.Paint != Paint.Plain ? face : face with
        {
            Paint = face.Normal.Y switch { > 0.3f => paint[0], < -0.3f => paint[^1], _ => paint[Math.Min(1, paint.Length - 1)] },
        });

        Paint Word(int row) => rows[row].Word is { } word ? Palette.Parse(word) : Paint.Plain;
    }

    /// <summary>A closed shell has a positive volume when its faces look outwards; if it hasn't, all of them are turned.</summary>
    private static IEnumerable<Face> Outwards(List<Face?> faces)
    {
        List<Face> kept = [.. faces.OfType<Face>()];
        float volume = kept.Sum(face => Vector3.Dot(face.Centre, face.Area));
        return volume >= 0 ? kept : kept.Select(face => face.Flipped());
    }
}
