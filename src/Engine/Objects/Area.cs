using System.Numerics;

namespace Zentor.Engine;

/// <summary>An upright rectangle: its lower left corner and its size.</summary>
public readonly record struct Area(Vector2 Min, Vector2 Size)
{
    public Area(float x, float y, float width, float height) : this(new Vector2(x, y), new Vector2(width, height)) { }

    public Vector2 Max => Min + Size;

    public Vector2 Centre => Min + Size / 2;

    public float Width => Size.X;

    public float Height => Size.Y;

    public bool IsEmpty => Size.X <= 0 || Size.Y <= 0;

    public bool Contains(Vector2 point) =>
        point.X >= Min.X && point.Y >= Min.Y && point.X < Min.X + Size.X && point.Y < Min.Y + Size.Y;

    /// <summary>The area that both cover; without size when they don't meet.</summary>
    public Area Within(Area other)
    {
        Vector2 min = Vector2.Max(Min, other.Min);
        return new Area(min, Vector2.Max(Vector2.Min(Max, other.Max) - min, Vector2.Zero));
    }

    public Area Grown(float by) => new(Min - new Vector2(by), Size + new Vector2(2 * by));
}
