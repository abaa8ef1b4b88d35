using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Foam behind ships under way, at the models' points "Wake" at the stern.</summary>
public sealed class Wakes() : PointVisual("Wake")
{
    private const int Flecks = 12;

    /// <summary>A ship's width and length, in units of the model.</summary>
    public Vector2 Hull { get; set; } = new(0.32f, 1);

    /// <summary>Draws two arms of foam from the bow, the churned water behind the screw, and flecks that drift apart.</summary>
    protected override void Draw(View view, in Matrix4x4 ship, float size, int index)
    {
        Colour foam = GroundColours.Foam(view.Light);
        float wide = Hull.X, reach = wide * 8, bow = Hull.Y * 0.95f;
        Span<RibbonPoint> arm = stackalloc RibbonPoint[9];
        for (int side = -1; side <= 1; side += 2)
        {
            for (int i = 0; i < arm.Length; i++)
            {
                // Points lie closer where the arm bends round the hull.
                float share = i / (arm.Length - 1f), back = (bow + reach) * MathF.Pow(share, 1.5f);
                float aside = wide * 0.5f * MathF.Min(1, MathF.Sqrt(back / (bow * 0.4f))) + 0.12f * back;
                arm[i] = new RibbonPoint(Vector3.Transform(new Vector3(side * aside, 0, bow - back), ship),
                    size * wide * (0.3f + 0.6f * share), foam.WithAlpha(0.75f * MathF.Min(1, 0.3f + share * 4) * (1 - share)));
            }

            view.Ribbon(arm, GlowShape.Smoke);
        }

        Span<RibbonPoint> wash = stackalloc RibbonPoint[4];
        for (int i = 0; i < wash.Length; i++)
        {
            float share = i / (wash.Length - 1f);
            wash[i] = new RibbonPoint(Vector3.Transform(new Vector3(0, 0, wide * 0.3f - share * reach), ship),
                size * wide * (1.1f + 0.9f * share), foam.WithAlpha(0.5f * (1 - share) * (1 - share)));
        }

        view.Ribbon(wash, GlowShape.Smoke);
        var random = new Scatter((uint)index);
        for (int i = 0; i < Flecks; i++)
        {
            float age = (view.Time * 0.3f + random.Next()) % 1, aside = random.Between(-1, 1) * wide * (0.35f + 0.8f * age);
            Vector3 at = Vector3.Transform(new Vector3(aside, 0, -age * reach * 0.75f), ship);
            view.Disc(at, size * wide * (0.14f + 0.2f * age), foam.WithAlpha(0.45f * (1 - age) * MathF.Min(1, age * 8)), GlowShape.Smoke);
        }
    }
}
