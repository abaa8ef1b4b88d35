using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Foam behind every ship of the model on the same object: at its points "Wake", which lie at the stern.</summary>
public sealed class Wakes : Visual
{
    private const int Flecks = 12;

    private ModelMount[] _sterns = [];

    /// <summary>A ship's width and length, in units of the model.</summary>
    public Vector2 Hull { get; set; } = new(0.32f, 1);

    protected override void OnCreated()
    {
        if (Get<ModelVisual>()?.Model is { } model)
            _sterns = [.. model.Mounts.Where(static mount => mount.Key.StartsWith("Wake", StringComparison.Ordinal)).Select(static mount => mount.Value)];
    }

    protected override void Draw(View view)
    {
        if (_sterns.Length == 0)
            return;
        Matrix4x4 place = Transform.LocalToWorld;
        Colour foam = Foam.Under(view.Light);
        for (int i = 0; i < _sterns.Length; i++)
        {
            Matrix4x4 ship = Matrix4x4.CreateRotationY(_sterns[i].Heading * (MathF.PI / 180)) * Matrix4x4.CreateTranslation(_sterns[i].Position) * place;
            float away = ship.M43 - view.Eye.Z;
            if (away is > -6 and < 36) // the ground is much longer than the picture
                Draw(view, ship, foam, (uint)i);
        }
    }

    /// <summary>Two arms from the bow, the water that the screw has churned, and flecks that drift apart.</summary>
    private void Draw(View view, in Matrix4x4 ship, Colour foam, uint seed)
    {
        float wide = Hull.X, reach = wide * 8, bow = Hull.Y * 0.95f, size = SizeOf(ship);
        Span<RibbonPoint> arm = stackalloc RibbonPoint[9];
        for (int side = -1; side <= 1; side += 2)
        {
            for (int i = 0; i < arm.Length; i++)
            {
                float share = i / (arm.Length - 1f), back = (bow + reach) * MathF.Pow(share, 1.5f); // closer where it bends round the hull
                float aside = wide * 0.5f * MathF.Min(1, MathF.Sqrt(back / (bow * 0.4f))) + 0.12f * back;
                arm[i] = new RibbonPoint(Vector3.Transform(new Vector3(side * aside, 0, bow - back), ship), size * wide * (0.3f + 0.6f * share), foam.WithAlpha(0.75f * MathF.Min(1, 0.3f + share * 4) * (1 - share)));
            }

            view.Ribbon(arm, GlowShape.Smoke);
        }

        Span<RibbonPoint> wash = stackalloc RibbonPoint[4];
        for (int i = 0; i < wash.Length; i++)
        {
            float share = i / (wash.Length - 1f);
            wash[i] = new RibbonPoint(Vector3.Transform(new Vector3(0, 0, wide * 0.3f - share * reach), ship), size * wide * (1.1f + 0.9f * share), foam.WithAlpha(0.5f * (1 - share) * (1 - share)));
        }

        view.Ribbon(wash, GlowShape.Smoke);
        var random = new Scatter(seed);
        for (int i = 0; i < Flecks; i++)
        {
            float age = (view.Time * 0.3f + random.Next()) % 1, aside = random.Between(-1, 1) * wide * (0.35f + 0.8f * age);
            Vector3 at = Vector3.Transform(new Vector3(aside, 0, -age * reach * 0.75f), ship);
            view.Disc(at, size * wide * (0.14f + 0.2f * age), foam.WithAlpha(0.45f * (1 - age) * MathF.Min(1, age * 8)), GlowShape.Smoke);
        }
    }

    private static float SizeOf(in Matrix4x4 place) => new Vector3(place.M31, place.M32, place.M33).Length();
}
