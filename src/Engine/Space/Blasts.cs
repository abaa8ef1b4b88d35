using System.Numerics;

namespace Zentor.Engine;

/// <summary>
/// Explosions, hits and muzzle flashes of a whole scene. Whoever needs one says where; it ends by itself. All live in
/// arrays that are kept, so a battle full of fire makes no garbage.
/// </summary>
public sealed class Blasts : Visual, IUpdated
{
    private const int Most = 64;

    private enum Kind
    {
        Explosion,
        Sparks,
        Flash,
        Ring,
    }

    private record struct Blast(Kind Kind, Vector3 At, float Size, float Age, float Lifetime, uint Seed, Colour Colour);

    private static readonly Colour _amber = Colour.Parse("#FF963C");
    private static readonly Colour _pale = Colour.Parse("#FFE1AA");
    private static readonly Colour _spark = Colour.Parse("#FFCD82");

    private readonly Blast[] _blasts = new Blast[Most];
    private int _count;
    private uint _seeds;

    /// <summary>What the ground does to things that stay behind, in units a second.</summary>
    public Vector3 Drift { get; set; }

    /// <summary>From a white flash to a few dark puffs.</summary>
    public void Explode(Vector3 at, float size, float seconds = 0.9f) => Add(Kind.Explosion, at, size, seconds, _amber);

    /// <summary>Where a shot strikes. Let the body glow for two frames too (<see cref="ModelVisual.Flash"/>).</summary>
    public void Hit(Vector3 at, float size = 0.5f) => Add(Kind.Sparks, at, size, 0.16f, _spark);

    /// <summary>A short light, as at a muzzle.</summary>
    public void Light(Vector3 at, float size, Colour colour, float seconds = 0.08f) => Add(Kind.Flash, at, size, seconds, colour);

    /// <summary>A ring that widens and fades.</summary>
    public void Ring(Vector3 at, float size, Colour colour, float seconds = 0.6f) => Add(Kind.Ring, at, size, seconds, colour);

    public void Clear() => _count = 0;

    public void Update()
    {
        for (int i = 0; i < _count; i++)
        {
            ref Blast blast = ref _blasts[i];
            blast.Age += Time.Delta / blast.Lifetime;
            blast.At += Drift * Time.Delta;
            if (blast.Age < 1)
                continue;
            // Order stays: what exploded later lies on top.
            Array.Copy(_blasts, i + 1, _blasts, i, --_count - i);
            i--;
        }
    }

    protected internal override void Draw(View view)
    {
        for (int i = 0; i < _count; i++)
        {
            ref readonly Blast blast = ref _blasts[i];
            float left = 1 - blast.Age;
            switch (blast.Kind)
            {
                case Kind.Explosion:
                    DrawExplosion(view, blast.At, blast.Size, blast.Age, blast.Seed);
                    break;
                case Kind.Sparks:
                    DrawSparks(view, blast.At, blast.Size, blast.Age, blast.Seed, blast.Colour);
                    break;
                case Kind.Flash:
                    view.Disc(blast.At, blast.Size, blast.Colour.Faded(left));
                    view.Disc(blast.At, blast.Size * 0.4f, Colour.White.Faded(left));
                    break;
                default:
                    view.Ring(blast.At, blast.Size * MathF.Sqrt(blast.Age), blast.Size * 0.3f, blast.Colour.Faded(left * left));
                    break;
            }
        }
    }

    /// <param name="age">From 0 to 1. The same seed always gives the same fire.</param>
    public static void DrawExplosion(View view, Vector3 at, float size, float age, uint seed)
    {
        var random = new Scatter(seed);
        float fire = MathF.Max(0, 1 - age * 1.25f), reach = size * (0.45f + 0.75f * MathF.Sqrt(age));
        view.Disc(at, reach * 3.4f, _amber.Faded(0.5f * fire));

        int puffs = Graphics.Quality == Quality.Low ? 16 : 34;
        for (int i = 0; i < puffs; i++)
        {
            // From the rim inwards: cold smoke, smoke lit from within, fire; the hottest on top.
            float far = MathF.Sqrt(1 - (i + 0.5f) / puffs), angle = i * 2.4f + seed;
            (float sine, float cosine) = MathF.SinCos(angle);
            var way = new Vector3(cosine * far, 1 - far + random.Between(-0.1f, 0.1f), sine * far);
            float heat = Math.Clamp(fire * 1.75f - far * 1.25f + random.Between(-0.12f, 0.12f), 0, 1);
            float radius = reach * random.Between(0.36f, 0.56f) * (puffs < 34 ? 1.25f : 1);
            view.Disc(at + way * reach, radius * 1.05f, Heat(heat).WithAlpha(Math.Clamp((1 - age) * 1.5f, 0, 1) * (1 - age * 0.3f)), GlowShape.Ball);
        }

        view.Disc(at + Vector3.UnitY * reach * 1.5f, reach * 1.1f, _pale.Faded(0.55f * fire));
        for (int i = 0; i < 22; i++)
        {
            float angle = random.Between(0, MathF.Tau), far = reach * random.Between(1.1f, 2.3f);
            var way = new Vector3(MathF.Cos(angle), random.Between(-0.2f, 0.3f), MathF.Sin(angle));
            if (i % 3 != 0)
                view.Streak(at + way * far * 0.62f, at + way * far, size * 0.055f, _spark.Faded(fire));
            else
                view.Disc(at + way * far * 0.8f, size * random.Between(0.05f, 0.11f), new Colour(0.17f, 0.16f, 0.2f, MathF.Min(1, 2 - age * 2)), GlowShape.Ball);
        }

        view.Ring(at, reach * 1.7f, size * 0.5f, _amber.Faded(0.28f * fire));
    }

    private static void DrawSparks(View view, Vector3 at, float size, float age, uint seed, Colour colour)
    {
        var random = new Scatter(seed);
        float left = 1 - age;
        view.Disc(at, size * 0.8f, colour.Faded(0.8f * left));
        for (int i = 0; i < 9; i++)
        {
            float angle = random.Between(0, MathF.Tau), far = size * random.Between(0.5f, 1.2f) * (0.6f + 0.7f * age);
            var way = new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle));
            view.Streak(at + way * far * 0.4f, at + way * far, size * 0.1f, _pale.Faded(left));
        }
    }

    /// <summary>From cold smoke over embers to the heart of a fire.</summary>
    private static Colour Heat(float heat) => heat switch
    {
        < 0.35f => Colour.Mix(new Colour(0.22f, 0.21f, 0.27f), new Colour(0.6f, 0.24f, 0.17f), heat / 0.35f),
        < 0.7f => Colour.Mix(new Colour(0.92f, 0.34f, 0.12f), new Colour(1, 0.58f, 0.18f), (heat - 0.35f) / 0.35f),
        _ => Colour.Mix(new Colour(1, 0.72f, 0.3f), new Colour(1, 0.95f, 0.74f), (heat - 0.7f) / 0.3f),
    };

    private void Add(Kind kind, Vector3 at, float size, float seconds, Colour colour)
    {
        if (_count == Most)
            Array.Copy(_blasts, 1, _blasts, 0, --_count); // the oldest is nearly gone anyway
        _blasts[_count++] = new Blast(kind, at, size, 0, MathF.Max(seconds, 0.01f), ++_seeds, colour);
    }
}
