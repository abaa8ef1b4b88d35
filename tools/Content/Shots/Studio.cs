using System.Numerics;
using Zentor.Content.Sprites;
using Zentor.Engine;

namespace Zentor.Content.Shots;

/// <summary>
/// Draws a model without a graphics card: depth and shadow by buffers, the light of the hangar. The formulas follow the
/// shader that lights the game's scenes, so that a card looks like the aircraft it stands for.
/// </summary>
public sealed class Studio(ShotDescription shot)
{
    private const int Samples = 3, ShadowSide = 1024;
    private const int Dark = 4, Metal = 5, Glass = 6, Glow = 7, Plain = 10;

    // The model turns, the lamps stand still.
    private static readonly Vector3 _sunWay = Vector3.Normalize(new Vector3(-0.5f, 0.75f, -0.65f)),
        _behindWay = Vector3.Normalize(new Vector3(0.75f, 0.35f, 0.55f));
    private static readonly Vector3 _sun = Light.Of("#FFF0DC", 1.5f), _sky = Light.Of("#7FB0EA", 0.6f), _rim = Light.Of("#BFE6FF", 1);

    private readonly Matrix4x4 _turned = Matrix4x4.CreateRotationY(shot.Turn * MathF.PI / 180);
    private readonly Matrix4x4 _seen =
        Matrix4x4.CreateRotationX(-shot.Above * MathF.PI / 180) * Matrix4x4.CreateRotationZ(-shot.Lean * MathF.PI / 180);
    private readonly Vector3 _behind = Light.Of(shot.Behind, 1.7f), _earth = Light.Of(shot.Below, 0.4f);

    /// <summary>Makes a picture of the model in each skin. What camera and lamps see is the same for all.</summary>
    public IEnumerable<Picture> Draw(Model model, IEnumerable<ModelSkin> skins, float scale)
    {
        int width = (int)(shot.Size[0] * scale), height = (int)(shot.Size[1] * scale);
        List<Triangle> triangles = [.. Place(model)];
        var min = new Vector3(float.MaxValue);
        var max = new Vector3(float.MinValue);
        foreach (Triangle triangle in triangles)
        {
            foreach (Vector3 corner in triangle.Seen)
                (min, max) = (Vector3.Min(min, corner), Vector3.Max(max, corner));
        }

        min.Y = float.Lerp(max.Y, min.Y, shot.Upper);
        if (shot.Cut)
            (min.X, max.X) = (0, 0);
        float zoom = MathF.Min(width / (max.X - min.X), height / (max.Y - min.Y)) * shot.Fill * Samples;
        // In the middle, or standing on the lower edge.
        var middle = new Vector3((min.X + max.X) / 2, shot.Upper < 1 ? min.Y + height * Samples / zoom / 2 : (min.Y + max.Y) / 2, 0);
        Vector3 OnPicture(Vector3 seen) =>
            new((seen.X - middle.X) * zoom + width * Samples / 2f, (middle.Y - seen.Y) * zoom + height * Samples / 2f, seen.Z);

        (float[] shadow, Matrix4x4 toShadow, float bias) = CastShadow(triangles);
        Vector3 eye = Vector3.Transform(-Vector3.UnitZ, Matrix4x4.Transpose(_seen));
        var film = new Film(width * Samples, height * Samples);
        for (int i = 0; i < triangles.Count; i++)
        {
            (int number, Triangle triangle, Vector3 normal) = (i, triangles[i], triangles[i].Normal);
            if (Vector3.Dot(normal, eye) <= 0)
                continue;
            film.Fill(OnPicture(triangle.Seen[0]), OnPicture(triangle.Seen[1]), OnPicture(triangle.Seen[2]),
                shot.Blueprint ? (at, _, _, _) => film.Colours[at] = normal : (at, a, b, c) =>
                {
                    float open = triangle.Open.X * a + triangle.Open.Y * b + triangle.Open.Z * c;
                    Vector3 place = triangle.Turned[0] * a + triangle.Turned[1] * b + triangle.Turned[2] * c;
                    Vector3 lit = Vector3.Transform(place + normal * bias, toShadow);
                    film.Colours[at] = new Vector3(number, MathF.Pow(open, 1.4f), Sun(shadow, lit, bias) * float.Lerp(0.55f, 1, open));
                });
        }

        if (shot.Blueprint)
        {
            Blueprint.Draw(film, width * Samples, height * Samples);
            yield return film.Develop(Samples, colour => colour);
            yield break;
        }

        foreach (ModelSkin skin in skins)
        {
            (Vector3 Shaded, Vector3 Sunlit, Vector3 Shine)[] paints = [.. triangles.Select(triangle => Shade(triangle, skin, eye))];
            yield return film.Develop(Samples, seen =>
            {
                (Vector3 shaded, Vector3 sunlit, Vector3 shine) = paints[(int)seen.X];
                return Developed(shaded * seen.Y + sunlit * seen.Z + shine);
            });
        }
    }

    private IEnumerable<Triangle> Place(Model model)
    {
        foreach (ModelPiece piece in model.Pieces.Where(piece => piece.Moves != "gear"))
        {
            foreach (MeshVertex[] corners in piece.Mesh.Vertices.Chunk(3))
            {
                Vector3[] turned = [.. corners.Select(corner => Vector3.Transform(corner.Position + piece.Pivot, _turned))];
                yield return new Triangle(turned, [.. turned.Select(corner => Vector3.Transform(corner, _seen))],
                    Vector3.TransformNormal(corners[0].Normal, _turned), (int)corners[0].Role,
                    new Vector3(corners[0].Open, corners[1].Open, corners[2].Open), Tint(corners[0].Tint));
            }
        }
    }

    /// <summary>Light apart from the sun's, then the sun's own, then that of glowing paint.</summary>
    private (Vector3 Shaded, Vector3 Sunlit, Vector3 Shine) Shade(Triangle triangle, ModelSkin skin, Vector3 eye)
    {
        Vector3 normal = triangle.Normal;
        Vector4 paint = skin.Palette[triangle.Role];
        Vector3 own = Linear(new Vector3(paint.X, paint.Y, paint.Z) * triangle.Tint);
        float facing = MathF.Max(0, Vector3.Dot(normal, eye)), sun = MathF.Max(0, Vector3.Dot(normal, _sunWay));
        Vector3 shaded =
            own * (Vector3.Lerp(_earth, _sky, normal.Y * 0.5f + 0.5f) + _behind * MathF.Max(0, Vector3.Dot(normal, _behindWay)));
        float gloss = triangle.Role switch { Glass => 1, Metal => 0.5f, Dark or Plain => 0, _ => 0.16f };
        Vector3 mirrored = Vector3.Reflect(-eye, normal);
        shaded += _sky * gloss * (0.08f + 0.92f * MathF.Pow(1 - facing, 4)) * Smooth(-0.2f, 0.9f, mirrored.Y) * 1.6f;
        shaded += _rim * MathF.Pow(1 - facing, 3) * Smooth(-0.35f, 0.6f, normal.Y + 0.35f * Vector3.Dot(normal, _sunWay));
        Vector3 sunlit = own * _sun * sun
            + _sun * gloss * MathF.Pow(MathF.Max(0, Vector3.Dot(mirrored, _sunWay)), 22) * (triangle.Role == Glass ? 1.6f : 0.8f);
        return (shaded, sunlit, own * paint.W * (triangle.Role == Glow ? 1.3f : 1));
    }

    private static (float[] Depths, Matrix4x4 To, float Bias) CastShadow(List<Triangle> triangles)
    {
        float reach = triangles.SelectMany(triangle => triangle.Turned).Max(corner => corner.Length());
        Vector3 side = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, _sunWay)), up = Vector3.Cross(_sunWay, side);
        float zoom = ShadowSide / 2f / reach;
        var to = new Matrix4x4(
            side.X * zoom, up.X * zoom, -_sunWay.X, 0,
            side.Y * zoom, up.Y * zoom, -_sunWay.Y, 0,
            side.Z * zoom, up.Z * zoom, -_sunWay.Z, 0,
            ShadowSide / 2f, ShadowSide / 2f, 0, 1);
        var film = new Film(ShadowSide, ShadowSide);
        foreach (Triangle triangle in triangles)
            film.Fill(Vector3.Transform(triangle.Turned[0], to), Vector3.Transform(triangle.Turned[1], to),
                Vector3.Transform(triangle.Turned[2], to), (_, _, _, _) => { });
        return (film.Depths, to, reach * 0.008f); // a few samples: less draws stripes on what is lit flatly
    }

    /// <summary>
    /// Share of the sun that reaches a place. Between four samples of the shadow it runs evenly, or large faces would show its steps.
    /// </summary>
    private static float Sun(float[] shadow, Vector3 lit, float bias)
    {
        int x = (int)MathF.Floor(lit.X - 0.5f), y = (int)MathF.Floor(lit.Y - 0.5f);
        if (x is < 0 or >= ShadowSide - 1 || y is < 0 or >= ShadowSide - 1)
            return 1;
        float At(int column, int row) => lit.Z < shadow[row * ShadowSide + column] + bias ? 1 : 0;
        float across = lit.X - 0.5f - x;
        return float.Lerp(float.Lerp(At(x, y), At(x + 1, y), across), float.Lerp(At(x, y + 1), At(x + 1, y + 1), across), lit.Y - 0.5f - y);
    }

    /// <summary>Bends the brightest channel and takes the others along, so that colours keep their hue.</summary>
    private static Vector3 Developed(Vector3 colour)
    {
        float top = MathF.Max(MathF.Max(colour.X, colour.Y), MathF.Max(colour.Z, 0.0001f));
        float bent = top * (2.51f * top + 0.03f) / (top * (2.43f * top + 0.59f) + 0.14f);
        colour = Vector3.Clamp(Vector3.Lerp(colour * bent / top, new Vector3(bent), 0.35f * Smooth(1, 4, top)), Vector3.Zero, Vector3.One);
        return new Vector3(MathF.Pow(colour.X, 1 / 2.2f), MathF.Pow(colour.Y, 1 / 2.2f), MathF.Pow(colour.Z, 1 / 2.2f));
    }

    private static Vector3 Tint(uint packed) => new Vector3(packed & 255, packed >> 8 & 255, packed >> 16 & 255) / 255;

    private static Vector3 Linear(Vector3 colour) => new(MathF.Pow(colour.X, 2.2f), MathF.Pow(colour.Y, 2.2f), MathF.Pow(colour.Z, 2.2f));

    private static float Smooth(float from, float to, float value)
    {
        float share = Math.Clamp((value - from) / (to - from), 0, 1);
        return share * share * (3 - 2 * share);
    }

    /// <param name="Turned">Corners as the lamps see them.</param>
    /// <param name="Seen">Corners as the camera sees them; z is the distance.</param>
    private sealed record Triangle(Vector3[] Turned, Vector3[] Seen, Vector3 Normal, int Role, Vector3 Open, Vector3 Tint);
}
