/*
 * Computes twelve soft discs per point afresh from the view's clock in each draw, so no puff is
 * stored between frames.
 */
using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Dust behind trucks on dry roads, at the models' points "Dust" at the rear wheels.</summary>
public sealed class Dust() : PointVisual("Dust")
{
    private const int Puffs = 12;
    private const float Length = 3.2f;

    protected override void Draw(View view, in Matrix4x4 point, float size, int index)
    {
        Colour dust = GroundColours.Dust(view.Light);
        var random = new Scatter((uint)index);
        for (int i = 0; i < Puffs; i++)
        {
            float age = (view.Time * 0.45f + (i + random.Next()) / Puffs) % 1;
            Vector3 at = Vector3.Transform(new Vector3(random.Between(-0.25f, 0.35f) * age, 0.1f + 0.4f * age, -Length * age), point);
            // Opacity is 0 at both ends of age and peaks near 0.44 at 1/8, which hides the jump
            // back to the wheel.
            view.Disc(at, size * (0.28f + 0.6f * age), dust.WithAlpha(0.5f * (1 - age) * MathF.Min(1, age * 8)), GlowShape.Smoke);
        }
    }
}
