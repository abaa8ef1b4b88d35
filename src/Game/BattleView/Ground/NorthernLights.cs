/*
 * Rebuilds three ribbons from the view's clock in each draw; sines of place and time bend them and
 * vary their brightness.
 */
using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Northern lights, mirrored on the ice below: curtains that sway all the time.</summary>
public sealed class NorthernLights : Visual
{
    private const int Folds = 14;
    private const float HalfWidth = 15;
    private const float Depth = -4.5f;

    private static readonly (float Ahead, float Width, float Pace, Colour Colour)[] _curtains =
    [
        (19, 9, 0.21f, Colour.Parse("#38F0A0")), (8, 7, -0.17f, Colour.Parse("#2CD8B4")), (-2, 8, 0.13f, Colour.Parse("#8A6CF0")),
    ];

    /// <summary>Brightness of the lights.</summary>
    public float Strength { get; set; } = 0.3f;

    protected override void Draw(View view)
    {
        // Allocated outside the loop, since stack memory is freed only on return.
        Span<RibbonPoint> folds = stackalloc RibbonPoint[Folds];
        foreach ((float ahead, float width, float pace, Colour colour) in _curtains)
        {
            float time = view.Time * pace;
            for (int i = 0; i < Folds; i++)
            {
                float across = 2f * i / (Folds - 1) - 1;
                // Two waves running opposite ways shift a fold by at most 3.9 units; ahead in the
                // phase keeps the curtains out of step.
                float sway = 2.6f * MathF.Sin(across * 3.1f + time * 2.3f + ahead) + 1.3f * MathF.Sin(across * 7.3f - time * 3.7f);
                // Ranges from 0.24 to 1, which keeps the ribbon between 0.81 and 1 of the
                // curtain's width.
                float glow = 0.62f + 0.38f * MathF.Sin(across * 5.7f + time * 5.1f);
                folds[i] = new RibbonPoint(new Vector3(across * HalfWidth, Depth, ahead + sway),
                    width * (0.75f + 0.25f * glow), colour.Faded(Strength * glow));
            }

            view.Ribbon(folds);
        }
    }
}
