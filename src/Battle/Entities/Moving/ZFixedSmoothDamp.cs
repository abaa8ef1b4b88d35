/*
 * Eases a value towards a target in fixed-point steps. Update feeds the struct's own fields to the
 * static Smooth, which other code can also call with a state of its own; the velocity must be
 * carried from one step to the next.
 */
namespace Zentor.Battle;

/// <summary>A value that follows its target like a critically damped spring.</summary>
public struct ZFixedSmoothDamp
{
    // Single-precision constants, converted: part of the result.
    private static readonly Fixed _a = 0.48f;
    private static readonly Fixed _b = 0.235f;

    public Fixed CurValue;
    public Fixed TarValue;
    public Fixed Velocity;
    public Fixed SmoothTime;
    public Fixed MaxSpeed;

    public void Update(Fixed deltaTime) => CurValue = Smooth(deltaTime, CurValue, TarValue, ref Velocity);

    public void Reset(Fixed curValue, Fixed tarValue)
    {
        CurValue = curValue;
        TarValue = tarValue;
        Velocity = Fixed.Zero;
    }

    public readonly Fixed Smooth(Fixed deltaTime, Fixed current, Fixed target, ref Fixed velocity) =>
        Smooth(deltaTime, current, target, ref velocity, SmoothTime, MaxSpeed);

    internal static Fixed Smooth(Fixed deltaTime, Fixed current, Fixed target, ref Fixed velocity, Fixed smoothTime, Fixed maxSpeed)
    {
        // Without a smoothing time the value jumps to its target, which also avoids dividing by
        // zero.
        if (smoothTime == Fixed.Zero)
            return target;

        Fixed omega = Fixed.Two / smoothTime;
        Fixed x = omega * deltaTime;
        Fixed decay = Fixed.One / (Fixed.One + x + _a * x * x + _b * x * x * x);
        Fixed maxChange = maxSpeed * smoothTime;
        // Caps the pull: with a speed of 10 and a time of 0.5, a gap of 20 counts as 5.
        Fixed change = Fixed.Clamp(current - target, -maxChange, maxChange);
        Fixed goal = current - change;
        Fixed step = (velocity + omega * change) * deltaTime;
        velocity = (velocity - omega * step) * decay;
        Fixed output = goal + (change + step) * decay;
        // True when the step reached or passed the target, which then holds exactly and at rest.
        if (target - current > Fixed.Zero == output > target)
        {
            output = target;
            velocity = Fixed.Zero;
        }

        return output;
    }
}
