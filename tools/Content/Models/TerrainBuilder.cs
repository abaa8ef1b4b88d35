using System.Numerics;
using Zentor.Engine;

namespace Zentor.Content.Models;

/// <param name="Mounts">The numbered mounts of all props.</param>
public sealed record Terrain(List<Face> Faces, float[][] Open, Dictionary<string, ModelMount> Mounts, float Length, float Wave)
{
    public int Triangles => Faces.Sum(face => face.Points.Length - 2);
}

/// <summary>
/// Builds one tile of ground. Everything is placed by <see cref="Height"/>,
/// which repeats along z, so that the whole tile repeats without a seam.
/// </summary>
public sealed class TerrainBuilder
{
    private readonly TerrainDescription _tile;
    private readonly PeriodicNoise _noise;
    private readonly Library _library;
    private readonly List<Face> _faces = [];
    private readonly List<float[]> _open = [];
    private readonly Dictionary<string, ModelMount> _mounts = [];
    private readonly float _width, _length;
    private readonly float _dry = float.MinValue; // above this height no wave reaches
    private readonly Road[] _roads;
    private readonly Dictionary<string, (BuiltModel Model, Vector4[] Colours)> _props = [];
    private readonly List<Footprint> _taken = [];
    private readonly List<(Footprint Below, float Height)> _levelled = [];

    public TerrainBuilder(Library library, string name)
    {
        _library = library;
        _tile = library.Read<TerrainDescription>(name).Seen();
        (_width, _length) = (_tile.Size[0], _tile.Size[1]);
        _noise = new PeriodicNoise(_tile.Seed, _length);
        _roads = [.. _tile.Roads.Select(row => new Road(row, _length))];
        if (_tile.Water is { } water)
            _dry = water.Level + 2.1f * water.Wave + 0.2f; // as high as the shader's three waves together
        foreach (Row row in _tile.Place)
            Level(row);
    }

    public Terrain Build()
    {
        AddGround();
        if (_tile.Water is { } water)
            AddWater(water);
        AddProps();

        const float scale = ModelBuilder.UnitsPerMetre;
        return new Terrain([.. _faces.Select(f => f with { Points = [.. f.Points.Select(p => p * scale)] })],
            [.. _open], _mounts, _length * scale, (_tile.Water?.Wave ?? 0) * scale);
    }

    public float Height(float x, float z)
    {
        float rough = _tile.Noise.Sum(n => n[0] * _noise.Layers(x, z, n[1], (int)n.Or(2, 1), n.Or(3, 1), n.Word == "ridged"));
        float height = _tile.Base + rough;

        if (_tile.Canyon is { } canyon)
        {
            float river = MathF.Abs(x - River(canyon, z));
            float away = river + canyon.Rough * _noise.Layers(x, z, 60, 2, 1, false);
            float wall = Smooth(canyon.Floor / 2, canyon.Rim / 2, away) * canyon.Steps;
            float step = MathF.Floor(wall);
            height += canyon.Depth * ((step + Smooth(0.45f, 1, wall - step)) / canyon.Steps - 1);
            if (canyon.Bed[0] > 0)
                height -= canyon.Bed[1] * Smooth(canyon.Bed[0] * 0.75f, canyon.Bed[0] * 0.35f, river);
        }

        // Pulled towards a height of its own, in the order written: a reef first, then the island on it.
        foreach (Row island in _tile.Islands)
        {
            float dz = Wrapped(z - island[1]), dx = x - island[0];
            float reach = island[2] * (1 + 0.55f * _noise.At(x, z, island[2] * 0.9f) + 0.2f * _noise.At(x + 50, z, island[2] * 0.35f));
            float inside = Math.Clamp(1 - MathF.Sqrt(dx * dx + dz * dz) / reach, 0, 1);
            height = float.Lerp(height, island[3] + rough, Smooth(0, island.Or(4, 0.75f), inside));
        }

        foreach (Row pad in _tile.Pads)
            height = float.Lerp(height, MathF.Max(pad[3], _dry), Smooth(1.7f, 1.1f, Away(pad, x, z)));

        // Also level the ground around a prop, since the facets below it reach
        // further. Keep the tile's ends as they are: another tile may follow.
        float inland = Smooth(0, 10, MathF.Abs(Wrapped(z)));
        foreach ((Footprint below, float level) in _levelled)
        {
            float away = below.Distance(x, z, _length) / _tile.Cell;
            float share = Smooth(2, 1, away);
            if (_tile.Water is { } water) // a river may run close by: no dam across it
                share = float.Lerp(Smooth(0.8f, 0.2f, away), share, Smooth(water.Level - 1.5f, water.Level, height));
            height = float.Lerp(height, level, inland * share);
        }

        return Ashore(height);
    }

    /// <summary>No ground lies as low as the waves are high, or whole facets of it would come and go with them.</summary>
    private float Ashore(float height)
    {
        const float Below = 0.5f;
        if (_tile.Water is not { } water || height <= water.Level - Below || height >= _dry)
            return height;
        return height < water.Level + 0.2f ? water.Level - Below : _dry;
    }

    /// <summary>Levels the ground below a prop that was placed by hand, unless it swims or stands on long legs.</summary>
    private void Level(Row row)
    {
        const float Draught = 0.6f, Legs = 3.5f, Shoal = 1.5f;
        (float x, float z) = (row[0], row[1]);
        BuiltModel prop = Prop(row.Word!).Model;
        var below = new Footprint(prop, x, z, row.Or(2, 0), row.Or(3, 1));
        _taken.Add(below);
        float height = Height(x, z), reaches = -prop.Min.Y / ModelBuilder.UnitsPerMetre;
        if (reaches > Legs || reaches >= Draught && height < _dry)
            return;
        if (height < _tile.Water?.Level - Shoal)
            throw new InvalidDataException($"'{row.Word}' at {x}, {z} stands in the water");
        if (below.Longest > _tile.Cell * 0.6f) // a smaller prop stands on a single facet, which is flat
            _levelled.Add((below, MathF.Max(height, _dry)));
    }

    private void AddGround()
    {
        int columns = (int)(_width / _tile.Cell), rows = (int)(_length / _tile.Cell);
        float stepX = _width / columns, stepZ = _length / rows;
        var points = new Vector3[columns + 1, rows + 1];
        var open = new float[columns + 1, rows + 1];
        var around = new Relief(Height, _width, _length);
        Parallel.For(0, rows + 1, j =>
        {
            for (int i = 0; i <= columns; i++)
            {
                // The last row has the jitter of the first, since both are the same corners of the repeated tile.
                float x = (i - columns / 2f + 0.6f * (_noise.Hash(i, j % rows, 1) - 0.5f)) * stepX;
                float z = (j + 0.6f * (_noise.Hash(i, j % rows, 2) - 0.5f)) * stepZ;
                points[i, j] = new Vector3(x, Height(x, z), z);
                open[i, j] = around.Openness(points[i, j]);
            }
        });

        for (int j = 0; j < rows; j++)
            for (int i = 0; i < columns; i++)
            {
                // Cut the quad along its flatter diagonal: ridges stay sharp instead of turning into saw teeth.
                bool straight = MathF.Abs(points[i, j].Y - points[i + 1, j + 1].Y) < MathF.Abs(points[i + 1, j].Y - points[i, j + 1].Y);
                if (straight)
                {
                    AddTriangle((i, j), (i, j + 1), (i + 1, j + 1));
                    AddTriangle((i, j), (i + 1, j + 1), (i + 1, j));
                }
                else
                {
                    AddTriangle((i, j), (i, j + 1), (i + 1, j));
                    AddTriangle((i + 1, j), (i, j + 1), (i + 1, j + 1));
                }
            }

        void AddTriangle(params (int I, int J)[] corners)
        {
            var face = new Face([.. corners.Select(c => points[c.I, c.J])], Paint.Plain);
            if (_tile.Water is { } water && face.Points.All(p => p.Y < water.Level - 2 - water.Wave * 2))
                return; // the water is opaque and hides it
            face = face with { Tint = Colour(face) };
            float light = corners.Average(c => open[c.I, c.J]);
            List<Face> pieces = [face];
            foreach (Road road in _roads)
                pieces = [.. pieces.SelectMany(road.Pave)];
            foreach (Face piece in pieces)
            {
                _faces.Add(piece);
                _open.Add(ReferenceEquals(piece, face) ? [.. corners.Select(c => open[c.I, c.J])] : [.. piece.Points.Select(_ => light)]);
            }
        }
    }

    private Vector3 Colour(Face face)
    {
        Vector3 centre = face.Centre;
        float vary = _noise.Hash((int)(centre.X * 3), (int)(Wrapped(centre.Z) * 3), 3) - 0.5f;
        Vector3 colour = Ramp(centre.Y + vary * 1.5f);
        colour = Vector3.Lerp(colour, Palette.Rgb(_tile.Cliff), 0.85f * Smooth(0.82f, 0.6f, face.Normal.Y));
        return Vector3.Clamp(colour * (1 + vary * 0.1f), Vector3.Zero, Vector3.One);
    }

    private Vector3 Ramp(float height)
    {
        Row[] ramp = _tile.Colours;
        int above = Array.FindIndex(ramp, row => row[0] > height);
        if (above <= 0)
            return Palette.Rgb(ramp[above < 0 ? ^1 : 0].Word!);
        float share = (height - ramp[above - 1][0]) / (ramp[above][0] - ramp[above - 1][0]);
        return Vector3.Lerp(Palette.Rgb(ramp[above - 1].Word!), Palette.Rgb(ramp[above].Word!), share);
    }

    private void AddWater(WaterDescription water)
    {
        float cell = _tile.Cell;
        int columns = (int)(_width / cell), rows = (int)(_length / cell);
        float stepX = _width / columns, stepZ = _length / rows;
        Vector3 Corner(int i, int j) => new(
            (i - columns / 2f + 0.5f * (_noise.Hash(i, j % rows, 4) - 0.5f)) * stepX, water.Level,
            (j + 0.5f * (_noise.Hash(i, j % rows, 5) - 0.5f)) * stepZ);

        for (int j = 0; j < rows; j++)
            for (int i = 0; i < columns; i++)
            {
                (Vector3 a, Vector3 b, Vector3 c, Vector3 d) = (Corner(i, j), Corner(i, j + 1), Corner(i + 1, j + 1), Corner(i + 1, j));
                Add((i + j) % 2 == 0 ? [a, b, c] : [a, b, d]);
                Add((i + j) % 2 == 0 ? [a, c, d] : [d, b, c]);
            }

        void Add(Vector3[] points)
        {
            var face = new Face(points, Paint.Water);
            float[] depths = [.. points.Append(face.Centre).Select(p => water.Level - Height(p.X, p.Z))];
            if (depths.Max() < -1.5f)
                return; // under an island
            float depth = Math.Clamp(depths.Average() / water.Clear, 0, 1);
            Vector3 colour = Vector3.Lerp(Palette.Rgb(water.Shallow), Palette.Rgb(water.Deep), MathF.Sqrt(depth));
            if (depths.Min() < 0 && depths.Max() < water.Clear * 0.5f)
                colour = Vector3.Lerp(colour, Palette.Rgb(water.Foam), 0.38f);
            _faces.Add(face with { Tint = colour });
            _open.Add([1, 1, 1]);
        }
    }

    private void AddProps()
    {
        var random = new Random(_tile.Seed);
        foreach (Row row in _tile.Scatter)
            for (int placed = 0, tries = 0; placed < row[0] && tries < row[0] * 60; tries++)
            {
                float x = (random.NextSingle() - 0.5f) * _width, z = random.NextSingle() * _length;
                float height = Height(x, z);
                float slope = MathF.Max(MathF.Abs(Height(x + 3, z) - height), MathF.Abs(Height(x, z + 3) - height)) / 3;
                bool free = height > row[1] && height < row[2] && slope < row[3] && _roads.All(road => road.Distance(x, z) > road.Width)
                    && _tile.Pads.All(pad => Away(pad, x, z) > 1.6f);
                if (!free || _noise.At(x, z, 45) < -0.15f) // leaves clearings
                    continue;
                (float heading, float size) = (random.NextSingle() * 360, float.Lerp(row[4], row[5], random.NextSingle()));
                if (Footing(row, x, z, heading, size) is not { } footing)
                    continue;
                AddProp(row.Word!, x, footing, z, heading, size);
                placed++;
            }

        foreach (Row row in _tile.Place)
            // Boats float.
            AddProp(row.Word!,
                row[0], MathF.Max(Height(row[0], row[1]), _tile.Water?.Level ?? float.MinValue), row[1], row.Or(2, 0), row.Or(3, 1));
    }

    /// <summary>The lowest ground below a scattered prop, so that no side of it hangs in the air; null where it can't stand.</summary>
    private float? Footing(Row row, float x, float z, float heading, float size)
    {
        const float Buried = 0.35f; // of its height
        BuiltModel prop = Prop(row.Word!).Model;
        var below = new Footprint(prop, x, z, heading, size);
        if (MathF.Abs(x) + below.Narrowest > _width / 2 || _taken.Any(other => other.Meets(below, _length)))
            return null;
        float[] heights = [Height(x, z), .. below.Corners.Select(corner => Height(corner.X, corner.Y))];
        if (heights.Min() < row[1] || heights.Max() - heights.Min() > Buried * size * prop.Max.Y / ModelBuilder.UnitsPerMetre)
            return null;
        _taken.Add(below);
        return heights.Min();
    }

    private (BuiltModel Model, Vector4[] Colours) Prop(string name)
    {
        if (!_props.TryGetValue(name, out var known))
        {
            BuiltModel built = new ModelBuilder(_library).Build(name);
            _props[name] = known = (built, _library.PaletteOf(built.Description).Colours);
        }

        return known;
    }

    private void AddProp(string name, float x, float height, float z, float heading, float size)
    {
        (BuiltModel prop, Vector4[] colours) = Prop(name);
        Matrix4x4 place = Matrix4x4.CreateScale(size / ModelBuilder.UnitsPerMetre) * Matrix4x4.CreateRotationY(heading * MathF.PI / 180)
            * Matrix4x4.CreateTranslation(x, height, z);
        foreach ((string mount, ModelMount at) in prop.Mounts)
            _mounts.Add($"{mount} {_mounts.Count}",
                new ModelMount(Vector3.Transform(at.Position, place) * ModelBuilder.UnitsPerMetre, at.Heading + heading));
        float top = prop.Max.Y;
        foreach (Face face in prop.Pieces.SelectMany(piece => piece.Faces))
        {
            Vector4 colour = colours[(int)face.Paint];
            _faces.Add(new Face([.. face.Points.Select(p => Vector3.Transform(p, place))],
                face.Paint == Paint.Glow ? Paint.Glow : Paint.Plain)
            {
                Tint = new Vector3(colour.X, colour.Y, colour.Z),
            });
            _open.Add([.. face.Points.Select(p => float.Lerp(0.5f, 1, Math.Clamp(p.Y / top, 0, 1)))]);
        }
    }

    /// <summary>A smooth closed curve through the given offsets.</summary>
    private float River(CanyonDescription canyon, float z)
    {
        float[] path = canyon.Path;
        float at = z / _length * path.Length, floor = MathF.Floor(at);
        float P(int i) => path[(((int)floor + i) % path.Length + path.Length) % path.Length];
        return Curve.Between(P(-1), P(0), P(1), P(2), at - floor);
    }

    /// <summary>From a pad's middle, as a share of its radius.</summary>
    private float Away(Row pad, float x, float z) => new Vector2(x - pad[0], Wrapped(z - pad[1])).Length() / pad[2];

    private float Wrapped(float z) => z - _length * MathF.Round(z / _length);

    private static float Smooth(float from, float to, float value)
    {
        float t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - 2 * t);
    }
}
