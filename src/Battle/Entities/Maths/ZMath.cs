using System.Numerics;

namespace Zentor.Battle;

/// <summary>
/// Angles, distances and contacts. Angles are radians, counter-clockwise from +y. Which steps are fixed-point and
/// which single precision is part of the battle's outcome, so leave the mixture as it is.
/// </summary>
public static partial class ZMath
{
    /// <summary>The angle of a vector.</summary>
    public static Fixed VectorToRadian(FVector2 v) => Fixed.Atan2(v.y, v.x) - Fixed.HalfPI;

    /// <summary>The short way round from one angle to another.</summary>
    public static Fixed DeltaAngle(Fixed current, Fixed target) => RepeatRadian(target - current);

    /// <summary>Folds an angle to within half a turn of 0.</summary>
    public static Fixed RepeatRadian(Fixed rad)
    {
        Fixed angle = Fixed.Repeat(rad, Fixed.PI2);
        return angle > Fixed.PI ? angle - Fixed.PI2 : angle;
    }

    public static Fixed MoveTowards(Fixed current, Fixed target, Fixed maxDelta)
    {
        Fixed way = target - current;
        return Fixed.Abs(way) <= maxDelta ? target : current + Fixed.Sign(way) * maxDelta;
    }

    public static Fixed MoveTowardsAngle(Fixed current, Fixed target, Fixed maxDelta)
    {
        Fixed way = DeltaAngle(current, target);
        return -maxDelta < way && way < maxDelta ? target : MoveTowards(current, current + way, maxDelta);
    }

    public static bool IsPowerOfTwo(int value) => (value & (value - 1)) == 0;

    public static Vector2 Clamp(Vector2 value, Vector2 min, Vector2 max) =>
        new(Math.Clamp(value.X, min.X, max.X), Math.Clamp(value.Y, min.Y, max.Y));

    /// <summary>A critically damped spring without a speed limit, for the picture.</summary>
    public static Vector2 SmoothDamp(Vector2 current, Vector2 target, ref Vector2 velocity, float smoothTime, float deltaTime)
    {
        smoothTime = MathF.Max(0.0001f, smoothTime);
        return new(
            SmoothDamp(current.X, target.X, ref velocity.X, smoothTime, deltaTime),
            SmoothDamp(current.Y, target.Y, ref velocity.Y, smoothTime, deltaTime));
    }

    public static float DotPerp(Vector2 x, Vector2 y) => x.X * y.Y - x.Y * y.X;

    /// <summary>Written out, so that no machine fuses the steps.</summary>
    internal static float Dot(Vector2 a, Vector2 b) => a.X * b.X + a.Y * b.Y;

    private static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float deltaTime)
    {
        float omega = 2f / smoothTime;
        float x = omega * deltaTime;
        float decay = 1f / (1f + x + 0.48f * x * x + 0.235f * x * x * x);
        float change = current - target;
        float step = (velocity + omega * change) * deltaTime;
        velocity = (velocity - omega * step) * decay;
        float output = target + (change + step) * decay;
        if (target - current > 0f == output > target)
        {
            output = target;
            velocity = 0f;
        }

        return output;
    }
}
