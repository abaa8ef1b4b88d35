using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// Splashes where something falls into the sea. Land above the water hides them. All are kept in one array, so they make no garbage.
/// </summary>
public sealed class Splashes : Visual, IUpdated
{
    private const int Most = 64;
    private const float LargeFrom = 0.6f; // smaller splashes have no ring: it would look like a bubble
    private const float Depth = 0.4f; // how far the foam would dip into the water, as a share of the splash's size

    /// <param name="At">Position on the water, with which it moves.</param>
    private record struct Splash(Vector3 At, float Size, float Age, uint Seed);

    private readonly Splash[] _splashes = new Splash[Most];
    private Scatter _random = new(11);
    private int _count;
    private uint _seeds;
    private ZWorldBehaviour _scene = null!;

    /// <summary>Adds a splash below this point. Nothing happens where the ground isn't the sea.</summary>
    /// <param name="delay">Seconds until it reaches the water.</param>
    public void Add(Vector3 from, float size, float delay = 0)
    {
        if (_count == Most || _scene.TileMapManager.ActiveMap is not { Ground: "sea" })
            return;
        Vector3 at = _scene.TileMapManager.Transform.ToLocal(from);
        _splashes[_count++] = new Splash(at with { Y = 0.14f }, size, -delay / SecondsOf(size), ++_seeds);
    }

    /// <summary>Adds several splashes, one after the other, for the debris of an aircraft.</summary>
    public void AddDebris(Vector3 from, float size)
    {
        for (int i = 0; i < 3; i++)
            Add(from + Aside(size * 2), size * _random.Between(0.35f, 0.75f), _random.Between(0.4f, 0.9f));
    }

    /// <summary>Adds the splash of a shot beside a ship that is under fire.</summary>
    public void AddMiss(Vector3 from) => Add(from + Aside(1.3f), _random.Between(0.2f, 0.4f));

    public void Update()
    {
        if (_count == 0 || _scene.World is not { TileMap: { } tiles } world)
            return;
        float passed = (float)tiles.GetCurrentMoveSpeed(world) * Time.Delta;
        for (int i = 0; i < _count; i++)
        {
            ref Splash splash = ref _splashes[i];
            splash.Age += Time.Delta / SecondsOf(splash.Size);
            splash.At -= Vector3.UnitZ * passed;
            if (splash.Age >= 1)
                _splashes[i--] = _splashes[--_count];
        }
    }

    protected override void OnCreated() => _scene = Object.GetInParents<ZWorldBehaviour>()!;

    protected override void Draw(View view)
    {
        Transform water = _scene.TileMapManager.Transform;
        Colour foam = GroundColours.Foam(view.Light);
        for (int i = 0; i < _count; i++)
            if (_splashes[i] is { Age: >= 0 } splash)
            {
                (Vector3 at, float size) = view.Above(water.Position.Y, water.ToWorld(splash.At), splash.Size, Depth);
                Draw(view, at, splash with { Size = size }, foam);
            }
    }

    /// <summary>
    /// Draws white water that bursts up, foam that spreads from it in patches, and a swell round a large splash. All of it lies just above
    /// the waves, so that land and ships cover it.
    /// </summary>
    private static void Draw(View view, Vector3 at, in Splash splash, Colour foam)
    {
        var random = new Scatter(splash.Seed);
        float size = splash.Size, age = splash.Age, left = 1 - age, spread = 1 - left * left, burst = MathF.Max(0, 1 - age * 3);
        bool large = size > LargeFrom;
        if (large)
            view.Ring(at, size * (0.3f + 1.5f * spread), size * (0.5f + 0.4f * age), foam.WithAlpha(0.25f * left * left));
        for (int i = large ? 14 : 6; i > 0; i--)
        {
            (float sine, float cosine) = MathF.SinCos(random.Between(0, MathF.Tau));
            float far = random.Between(0.25f, 1.3f), radius = random.Between(0.3f, 0.8f) * (1.1f - 0.4f * far);
            view.Disc(at + new Vector3(cosine, 0, sine) * size * far * (0.35f + 0.65f * spread), size * radius * (0.6f + 0.4f * spread),
                foam.WithAlpha((large ? 0.6f : 0.45f) * left * MathF.Min(1, age * 9)), GlowShape.Smoke);
        }

        view.Disc(at + Vector3.UnitY * size * 0.4f, size * (0.8f - 0.3f * burst), foam.WithAlpha(0.7f * burst), GlowShape.Smoke);
    }

    private static float SecondsOf(float size) => 0.6f + 0.8f * size;

    private Vector3 Aside(float reach) => new(_random.Between(-reach, reach), 0, _random.Between(-reach, reach));
}
