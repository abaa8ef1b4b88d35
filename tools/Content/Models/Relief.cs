using System.Numerics;

namespace Zentor.Content.Models;

/// <summary>The heights of a tile at even steps. Looking around on it is much quicker than working out each height anew.</summary>
public sealed class Relief
{
    private const float Step = 4, Farthest = 55;

    private static readonly float[] _distances = [6, 14, 30, Farthest];
    private static readonly Vector2[] _ways = [.. Enumerable.Range(0, 10)
        .Select(way => new Vector2(MathF.Cos(way * MathF.Tau / 10), MathF.Sin(way * MathF.Tau / 10)))];

    private readonly float[,] _heights;
    private readonly float _left, _stepZ;

    public Relief(Func<float, float, float> height, float width, float length)
    {
        // From the middle to each side; along z the ground repeats.
        int columns = (int)((width / 2 + Farthest) / Step) + 2, rows = (int)(length / Step);
        (_left, _stepZ) = (-columns * Step, length / rows);
        _heights = new float[2 * columns + 1, rows];
        Parallel.For(0, rows, j =>
        {
            for (int i = 0; i <= 2 * columns; i++)
                _heights[i, j] = height(_left + i * Step, j * _stepZ);
        });
    }

    /// <summary>Share of the sky that the ground around a place leaves free.</summary>
    public float Openness(Vector3 place)
    {
        float blocked = 0;
        foreach (Vector2 way in _ways)
        {
            float highest = 0;
            foreach (float far in _distances)
                highest = MathF.Max(highest, (Height(place.X + way.X * far, place.Z + way.Y * far) - place.Y) / far);
            blocked += highest / MathF.Sqrt(1 + highest * highest);
        }

        return 1 - blocked / _ways.Length;
    }

    private float Height(float x, float z)
    {
        float u = (x - _left) / Step, v = z / _stepZ;
        int i = (int)u, j = (int)MathF.Floor(v), rows = _heights.GetLength(1), near = (j % rows + rows) % rows, next = (near + 1) % rows;
        return float.Lerp(float.Lerp(_heights[i, near], _heights[i + 1, near], u - i),
            float.Lerp(_heights[i, next], _heights[i + 1, next], u - i), v - j);
    }
}
