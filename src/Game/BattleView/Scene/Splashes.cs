using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// The sea answers to what falls into it. Where land lies above the water it hides the splash by itself. All live in an
/// array that is kept, as explosions do.
/// </summary>
public sealed class Splashes : Visual, IUpdated
{
    private const int Most = 64;
    private const float LargeFrom = 0.6f; // a ring round smaller ones would look like a bubble

    /// <param name="At">On the water, so that it stays there while the ground goes by.</param>
    private record struct Splash(Vector3 At, float Size, float Age, uint Seed);

    private readonly Splash[] _splashes = new Splash[Most];
    private Scatter _random = new(11);
    private int _count;
    private uint _seeds;
    private ZWorldBehaviour _scene = null!;

    /// <summary>Something falls into the water beneath; on other ground nothing happens.</summary>
    /// <param name="delay">Seconds that it still falls.</param>
    public void Add(Vector3 from, float size, float delay = 0)
    {
        if (_count == Most || _scene.TileMapManager.ActiveMap is not { Ground: "sea" })
            return;
        Vector3 at = _scene.TileMapManager.Transform.ToLocal(from);
        _splashes[_count++] = new Splash(at with { Y = 0.14f }, size, -delay / SecondsOf(size), ++_seeds);
    }

    /// <summary>What an aircraft leaves when it bursts comes down piece by piece.</summary>
    public void AddDebris(Vector3 from, float size)
    {
        for (int i = 0; i < 3; i++)
            Add(from + Aside(size * 2), size * _random.Between(0.35f, 0.75f), _random.Between(0.4f, 0.9f));
    }

    /// <summary>A shot that goes by a ship.</summary>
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
                Draw(view, water.ToWorld(splash.At), splash, foam);
    }

    /// <summary>
    /// Water that bursts up white, foam that spreads from it in patches, and round a large one a swell that runs off. All of
    /// it lies just above the waves, so that whatever stands higher covers it.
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
            view.Disc(at + new Vector3(cosine, 0, sine) * size * far * (0.35f + 0.65f * spread), size * radius * (0.6f + 0.4f * spread), foam.WithAlpha((large ? 0.6f : 0.45f) * left * MathF.Min(1, age * 9)), GlowShape.Smoke);
        }

        view.Disc(at + Vector3.UnitY * size * 0.4f, size * (0.8f - 0.3f * burst), foam.WithAlpha(0.7f * burst), GlowShape.Smoke);
    }

    private static float SecondsOf(float size) => 0.6f + 0.8f * size;

    private Vector3 Aside(float reach) => new(_random.Between(-reach, reach), 0, _random.Between(-reach, reach));
}
