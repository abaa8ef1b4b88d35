using System.Numerics;

namespace Zentor.Content.Models;

/// <summary>A painted strip along a smooth line, cut out of the ground as a livery is cut out of a wing.</summary>
public sealed class Road
{
    private const int PiecesPerStretch = 5;

    private readonly Vector3[] _line;
    private readonly Vector3 _colour;
    private readonly float _length;

    public float Width { get; }

    public Road(Row row, float tileLength)
    {
        (Width, _length, _colour) = (row[0], tileLength, Palette.Rgb(row.Word!));
        Vector3[] written = [.. Enumerable.Range(0, (row.Count - 1) / 2).Select(i => new Vector3(row[1 + 2 * i], 0, row[2 + 2 * i]))];
        Vector3 P(int i) => written[Math.Clamp(i, 0, written.Length - 1)];
        _line =
        [
            .. Enumerable.Range(0, (written.Length - 1) * PiecesPerStretch).Select(step =>
                Curve.Between(
                    P(step / PiecesPerStretch - 1), P(step / PiecesPerStretch),
                    P(step / PiecesPerStretch + 1), P(step / PiecesPerStretch + 2),
                    step % PiecesPerStretch / (float)PiecesPerStretch)),
            written[^1],
        ];
    }

    /// <summary>From the middle of the road, on this tile or its neighbours.</summary>
    public float Distance(float x, float z)
    {
        float nearest = float.MaxValue;
        for (int i = 0; i + 1 < _line.Length; i++)
            for (int turn = -1; turn <= 1; turn++)
            {
                Vector3 a = Shifted(i, turn), b = Shifted(i + 1, turn), p = new(x, 0, z);
                float share = Math.Clamp(Vector3.Dot(p - a, b - a) / Vector3.DistanceSquared(a, b), 0, 1);
                nearest = MathF.Min(nearest, Vector3.Distance(p, Vector3.Lerp(a, b, share)));
            }

        return nearest;
    }

    public IEnumerable<Face> Pave(Face face)
    {
        Vector3 centre = face.Centre;
        if (Distance(centre.X, centre.Z) > Width / 2 + face.Points.Max(point => Vector3.Distance(point, centre)))
            return [face];

        for (int i = 0; i + 1 < _line.Length; i++)
            for (int turn = -1; turn <= 1; turn++)
            {
                Vector3 a = Shifted(i, turn), b = Shifted(i + 1, turn),
                    along = Vector3.Normalize(b - a), across = new(along.Z, 0, -along.X);
                // Pieces of road meet on the line that halves their angle.
                Vector3 start = i == 0 ? along : along + Vector3.Normalize(a - Shifted(i - 1, turn));
                Vector3 end = i + 2 == _line.Length ? along : along + Vector3.Normalize(Shifted(i + 2, turn) - b);
                (Face? inside, List<Face> rest) = face.Within(
                    (start, Vector3.Dot(start, a)), (-end, -Vector3.Dot(end, b)),
                    (across, Vector3.Dot(across, a) - Width / 2), (-across, -Vector3.Dot(across, a) - Width / 2));
                if (inside != null)
                    return [inside with { Tint = _colour }, .. rest.SelectMany(Pave)];
            }

        return [face];
    }

    private Vector3 Shifted(int i, int turn) => _line[i] + new Vector3(0, 0, turn * _length);
}
