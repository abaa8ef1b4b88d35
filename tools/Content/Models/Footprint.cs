using System.Numerics;

namespace Zentor.Content.Models;

/// <summary>The area of the tile that a prop covers, in metres.</summary>
public readonly struct Footprint
{
    private readonly Vector2 _middle, _half, _along;

    /// <param name="x">Place of the model's origin.</param>
    /// <param name="z">Place of the model's origin.</param>
    /// <param name="heading">In degrees.</param>
    public Footprint(BuiltModel model, float x, float z, float heading, float size)
    {
        (float sin, float cos) = MathF.SinCos(heading * MathF.PI / 180);
        Vector3 middle = (model.Min + model.Max) / 2 * size / ModelBuilder.UnitsPerMetre,
            half = (model.Max - model.Min) / 2 * size / ModelBuilder.UnitsPerMetre;
        _along = new Vector2(sin, cos);
        _half = new Vector2(half.X, half.Z);
        _middle = new Vector2(x, z) + Turned(new Vector2(middle.X, middle.Z));
    }

    /// <summary>From the middle to the nearer sides.</summary>
    public float Narrowest => MathF.Min(_half.X, _half.Y);

    /// <summary>From the middle to the further ones.</summary>
    public float Longest => MathF.Max(_half.X, _half.Y);

    public Vector2 Middle => _middle;

    public IEnumerable<Vector2> Corners
    {
        get
        {
            foreach (Vector2 side in (Vector2[])[new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)])
                yield return _middle + Turned(side * _half);
        }
    }

    /// <summary>How far a point lies outside, on a tile of this length or its neighbours.</summary>
    public float Distance(float x, float z, float tileLength)
    {
        float dx = x - _middle.X, dz = z - _middle.Y;
        dz -= tileLength * MathF.Round(dz / tileLength);
        var own = new Vector2(dx * _along.Y - dz * _along.X, dx * _along.X + dz * _along.Y);
        return Vector2.Max(Vector2.Abs(own) - _half, Vector2.Zero).Length();
    }

    /// <summary>True when the two cover the same ground, on a tile of this length or its neighbours.</summary>
    public bool Meets(Footprint other, float tileLength)
    {
        Vector2 apart = other._middle - _middle;
        apart.Y -= tileLength * MathF.Round(apart.Y / tileLength);
        Footprint self = this;
        Vector2[] sides = [Across, _along, other.Across, other._along];
        return sides.All(side => MathF.Abs(Vector2.Dot(apart, side)) < self.Reach(side) + other.Reach(side));
    }

    private Vector2 Across => new(_along.Y, -_along.X);

    /// <summary>From the middle to the furthest point in this direction.</summary>
    private float Reach(Vector2 way) => MathF.Abs(Vector2.Dot(way, Across)) * _half.X + MathF.Abs(Vector2.Dot(way, _along)) * _half.Y;

    private Vector2 Turned(Vector2 own) => new(own.X * _along.Y + own.Y * _along.X, own.Y * _along.Y - own.X * _along.X);
}
