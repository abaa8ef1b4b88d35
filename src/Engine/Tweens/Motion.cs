using System.Numerics;

namespace Zentor.Engine;

/// <summary>Movements that follow a goal which may itself move.</summary>
public static class Motion
{
    /// <summary>
    /// One step of a critically damped spring: reaches its goal in about the given time without swinging. The caller keeps
    /// the speed from step to step.
    /// </summary>
    public static float SmoothDamp(float now, float goal, ref float speed, float time, float delta)
    {
        float omega = 2 / MathF.Max(time, 0.0001f), x = omega * delta;
        float fading = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x), change = now - goal;
        float pull = (speed + omega * change) * delta;
        speed = (speed - omega * pull) * fading;
        float next = goal + (change + pull) * fading;
        if (change < 0 == next > goal && change != 0)
        {
            next = goal; // never past it
            speed = 0;
        }

        return next;
    }

    public static Vector2 SmoothDamp(Vector2 now, Vector2 goal, ref Vector2 speed, float time, float delta) =>
        new(SmoothDamp(now.X, goal.X, ref speed.X, time, delta), SmoothDamp(now.Y, goal.Y, ref speed.Y, time, delta));

    public static Vector3 SmoothDamp(Vector3 now, Vector3 goal, ref Vector3 speed, float time, float delta) =>
        new(SmoothDamp(now.X, goal.X, ref speed.X, time, delta),
            SmoothDamp(now.Y, goal.Y, ref speed.Y, time, delta), SmoothDamp(now.Z, goal.Z, ref speed.Z, time, delta));
}
