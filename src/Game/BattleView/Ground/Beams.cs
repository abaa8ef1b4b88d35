/*
 * Draws two opposite, slowly turning ribbons and a halo at each lamp point, with a strength that
 * follows the light's Sun.X.
 */
using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>The beams of lighthouses, brighter in the dark. They start at the models' points "Lamp".</summary>
public sealed class Beams() : PointVisual("Lamp")
{
    private const float Length = 5.5f;
    private const float TurnsPerSecond = 0.11f;

    private static readonly Colour _lamp = Colour.Parse("#FFCB82");

    /// <summary>Share of the beam that is left in full daylight.</summary>
    public float Least { get; set; }

    protected override void Draw(View view, in Matrix4x4 point, float size, int index)
    {
        // A Sun.X of 0.5 or less gives full strength; 1 gives 0.5 unless Least is higher. Least
        // must not exceed 1, or Clamp throws.
        float dark = Math.Clamp(1.5f - view.Light.Sun.X, Least, 1);
        if (dark <= 0)
            return;
        // A turn takes about 9 seconds. The index shifts each lamp by 0.37 of a turn, so that
        // neighbours don't turn in step.
        Vector3 at = point.Translation;
        (float sine, float cosine) = MathF.SinCos((view.Time * TurnsPerSecond + index * 0.37f) % 1 * MathF.Tau);
        Span<RibbonPoint> beam = stackalloc RibbonPoint[4];
        for (int side = -1; side <= 1; side += 2)
        {
            for (int i = 0; i < beam.Length; i++)
            {
                float share = i / (beam.Length - 1f);
                // From lamp to end the size factor grows from 0.16 to 1.66 while the colour fades
                // from 0.32 * dark to 0.
                beam[i] = new RibbonPoint(at + new Vector3(sine, 0, cosine) * side * Length * size * share,
                    size * (0.16f + 1.5f * share), _lamp.Faded(0.32f * dark * (1 - share) * (1 - 0.4f * share)));
            }

            view.Ribbon(beam);
        }

        view.Halo(at, size * 0.6f, _lamp.Faded(0.45f * dark));
    }
}
