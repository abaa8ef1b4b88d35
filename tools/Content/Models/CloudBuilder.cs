using System.Numerics;

namespace Zentor.Content.Models;

/// <summary>Heaps of flattened balls. Also gives the plain ball that smoke and fire are made of.</summary>
public static class CloudBuilder
{
    public static List<Face> Build(CloudDescription clouds)
    {
        var random = new Random(clouds.Seed);
        float Between(float from, float to) => float.Lerp(from, to, random.NextSingle());
        var faces = new List<Face>();
        for (int i = 0; i < clouds.Count; i++)
        {
            float side = (i % 2 * 2 - 1) * Between(clouds.Lane, 1) / 2;
            var middle = new Vector3(side * clouds.Size[0], clouds.Height, (i + Between(0.1f, 0.9f)) / clouds.Count * clouds.Size[1]);
            float reach = Between(0.7f, 1.3f);
            int puffs = random.Next(clouds.Puffs[0], clouds.Puffs[1] + 1);
            for (int p = 0; p < puffs; p++)
            {
                float along = puffs == 1 ? 0 : p / (puffs - 1f) * 2 - 1;
                float radius = Between(clouds.Radius[0], clouds.Radius[1]) * (1.15f - 0.7f * along * along);
                var at = middle
                    + new Vector3(along * clouds.Radius[1] * 1.5f, Between(-1, 1), Between(-0.5f, 0.5f) * clouds.Radius[1]) * reach;
                foreach (Face face in Ball(2, random.Next(), 0.14f))
                    faces.Add(face with
                    {
                        Points = [.. face.Points.Select(q =>
                            (at + q * radius * reach * new Vector3(1, clouds.Flat, 1)) * ModelBuilder.UnitsPerMetre)],
                        Heart = clouds.Cover >= 1 ? null : (at - new Vector3(0, radius * reach * 0.1f, 0)) * ModelBuilder.UnitsPerMetre,
                    });
            }
        }

        return faces;
    }

    /// <summary>A ball of 20, 80 or 320 triangles, dented by the given share.</summary>
    public static List<Face> Ball(int detail, int seed, float dent)
    {
        float g = (1 + MathF.Sqrt(5)) / 2;
        Vector3[] c =
        [
            new(-1, g, 0), new(1, g, 0), new(-1, -g, 0), new(1, -g, 0),
            new(0, -1, g), new(0, 1, g), new(0, -1, -g), new(0, 1, -g),
            new(g, 0, -1), new(g, 0, 1), new(-g, 0, -1), new(-g, 0, 1),
        ];
        int[] t =
        [
            0, 11, 5, 0, 5, 1, 0, 1, 7, 0, 7, 10, 0, 10, 11,
            1, 5, 9, 5, 11, 4, 11, 10, 2, 10, 7, 6, 7, 1, 8,
            3, 9, 4, 3, 4, 2, 3, 2, 6, 3, 6, 8, 3, 8, 9,
            4, 9, 5, 2, 4, 11, 6, 2, 10, 8, 6, 7, 9, 8, 1,
        ];
        IEnumerable<Vector3[]> triangles = Enumerable.Range(0, 20).Select(i => new[] { c[t[i * 3]], c[t[i * 3 + 1]], c[t[i * 3 + 2]] });
        for (int i = 1; i < detail; i++)
            triangles = triangles.SelectMany(p =>
            {
                (Vector3 ab, Vector3 bc, Vector3 ca) =
                    (Vector3.Normalize(p[0] + p[1]), Vector3.Normalize(p[1] + p[2]), Vector3.Normalize(p[2] + p[0]));
                return new Vector3[][] { [p[0], ab, ca], [ab, p[1], bc], [ca, bc, p[2]], [ab, bc, ca] };
            }).ToArray();
        return [.. triangles.Select(p => new Face([.. p.Select(Dented)], Paint.Plain) { Heart = Vector3.Zero })];

        Vector3 Dented(Vector3 point)
        {
            Vector3 unit = Vector3.Normalize(point);
            var noise = new PeriodicNoise(seed, 1000);
            return unit * (1 + dent * 2 * noise.At(unit.X * 9 + 20, unit.Y * 9 + unit.Z * 5 + 40, 6));
        }
    }
}
