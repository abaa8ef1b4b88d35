using System.Numerics;

namespace Zentor.Engine;

/// <summary>
/// Use these instead of <c>vector[axis]</c> and <c>Lerp</c>: a method that uses .NET's own can't be compiled ahead, and its
/// first call costs milliseconds during play. Only a loop from 0 to a fixed end may ask by index.
/// </summary>
public static class VectorExtensions
{
    extension(Vector2 vector)
    {
        /// <param name="axis">0 for x, 1 for y.</param>
        public float Along(int axis) => axis == 0 ? vector.X : vector.Y;

        public Vector2 With(int axis, float value) => axis == 0 ? new Vector2(value, vector.Y) : new Vector2(vector.X, value);

        /// <param name="share">0 gives the first, 1 the second; beyond them it goes on.</param>
        public static Vector2 Mix(Vector2 from, Vector2 to, float share) =>
            new(Mix(from.X, to.X, share), Mix(from.Y, to.Y, share));
    }

    extension(Vector3 vector)
    {
        /// <param name="axis">0 for x, 1 for y, 2 for z.</param>
        public float Along(int axis) => axis == 0 ? vector.X : axis == 1 ? vector.Y : vector.Z;

        public Vector3 With(int axis, float value) =>
            axis == 0 ? vector with { X = value } : axis == 1 ? vector with { Y = value } : vector with { Z = value };

        /// <param name="share">0 gives the first, 1 the second; beyond them it goes on.</param>
        public static Vector3 Mix(Vector3 from, Vector3 to, float share) =>
            new(Mix(from.X, to.X, share), Mix(from.Y, to.Y, share), Mix(from.Z, to.Z, share));
    }

    // float.Lerp rounds differently in code that was compiled ahead. The camera moves by this, and the player steers through
    // the camera: a recorded flight would go another way.
    private static float Mix(float from, float to, float share) => MathF.FusedMultiplyAdd(from, 1 - share, to * share);
}
