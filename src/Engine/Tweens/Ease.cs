/*
 * Bends the even run of time into the share of a change that is done. Tweens and timeline
 * properties divide the time passed by the length, pass it through At and blend start and goal
 * with the result. The curves keep no state, so the same time gives the same share.
 */
namespace Zentor.Engine;

/// <summary>How a change runs between its start and its end.</summary>
public enum Ease
{
    /// <summary>There at once.</summary>
    None,
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,

    /// <summary>The default of all tweens.</summary>
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InExpo,
    OutExpo,
    InBack,

    /// <summary>Shoots a little past the goal.</summary>
    OutBack,
    OutElastic,
    OutBounce,
}

public static class EaseExtensions
{
    /// <summary>0 at the start, 1 at the end; in between what the curve says.</summary>
    public static float At(this Ease ease, float t)
    {
        const float Back = 1.70158f;
        // Also turns NaN into 0, since the comparison is false for it.
        t = t > 0 ? MathF.Min(t, 1) : 0;
        float rest = 1 - t;
        // The Expo formulas miss 0 and 1 by about 0.001, so those ends are given outright. Back
        // and elastic curves leave the range from 0 to 1 on their way.
        return ease switch
        {
            Ease.None => 1,
            Ease.Linear => t,
            Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
            Ease.OutSine => MathF.Sin(t * MathF.PI / 2),
            Ease.InOutSine => (1 - MathF.Cos(t * MathF.PI)) / 2,
            Ease.InQuad => t * t,
            Ease.OutQuad => 1 - rest * rest,
            Ease.InOutQuad => t < 0.5f ? 2 * t * t : 1 - 2 * rest * rest,
            Ease.InCubic => t * t * t,
            Ease.OutCubic => 1 - rest * rest * rest,
            Ease.InOutCubic => t < 0.5f ? 4 * t * t * t : 1 - 4 * rest * rest * rest,
            Ease.InExpo => t == 0 ? 0 : MathF.Pow(2, 10 * t - 10),
            Ease.OutExpo => t == 1 ? 1 : 1 - MathF.Pow(2, -10 * t),
            Ease.InBack => t * t * ((Back + 1) * t - Back),
            Ease.OutBack => 1 - rest * rest * ((Back + 1) * rest - Back),
            Ease.OutElastic => t is 0 or 1 ? t : MathF.Pow(2, -10 * t) * MathF.Sin((t * 10 - 0.75f) * MathF.Tau / 3) + 1,
            Ease.OutBounce => Bounce(t),
            _ => t,
        };
    }

    /// <summary>
    /// Four parabolas that meet at 1, with low points of 0.75, 0.9375 and 0.984375 between the
    /// hits.
    /// </summary>
    private static float Bounce(float t)
    {
        const float Height = 7.5625f, Width = 2.75f;
        t *= Width;
        return t < 1 ? Height * t * t / (Width * Width)
            : t < 2 ? Height * (t - 1.5f) * (t - 1.5f) / (Width * Width) + 0.75f
            : t < 2.5f ? Height * (t - 2.25f) * (t - 2.25f) / (Width * Width) + 0.9375f
            : Height * (t - 2.625f) * (t - 2.625f) / (Width * Width) + 0.984375f;
    }
}
