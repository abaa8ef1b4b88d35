using System.Numerics;

namespace Zentor.Engine;

/// <param name="Way">Of length 1.</param>
public readonly record struct Ray(Vector3 Origin, Vector3 Way)
{
    public Vector3 At(float distance) => Origin + Way * distance;

    /// <summary>The point where the ray crosses a height; its origin if it never does.</summary>
    public Vector3 AtHeight(float height) => MathF.Abs(Way.Y) < 1e-6f ? Origin : At((height - Origin.Y) / Way.Y);
}
