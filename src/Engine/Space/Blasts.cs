using System.Numerics;

namespace Zentor.Engine;

/// <summary>
/// Explosions, hits, smoke and muzzle flashes of a whole scene. A call starts one at a place; it ends by itself. They live in
/// arrays that are reused, so a battle full of fire makes no garbage.
/// </summary>
public sealed class Blasts : Visual, IUpdated
{
    private const int Most = 256;

    /// <summary>How far fire and smoke reach down from their middle, as a share of their size.</summary>
    private const float Depth = 0.65f;

    /// <summary>
    /// Seconds from one glaring flash to the next. More than three flashes a second are a danger to players with photosensitive
    /// epilepsy, and lightning, weapons or a much larger explosion can add to these.
    /// </summary>
    private const float BetweenGlares = 1;

    private enum Kind
    {
        Explosion,
        Sparks,
        Flash,
        Ring,
        Smoke,
    }

    private record struct Blast(
        Kind Kind, Vector3 At, float Size, float Age, float Lifetime, uint Seed, Colour Colour, bool Glares = false);

    private static readonly Colour _amber = Colour.Parse("#FF963C");
    private static readonly Colour _pale = Colour.Parse("#FFE1AA");
    private static readonly Colour _spark = Colour.Parse("#FFCD82");
    private static readonly Colour _ember = Colour.Parse("#FF7A2E");
    private static readonly Colour _soot = new(0.2f, 0.19f, 0.24f);

    private readonly Blast[] _blasts = new Blast[Most];
    private int _count;
    private uint _seeds;
    private (double At, float Size) _glare = (double.NegativeInfinity, 0);

    /// <summary>How fast fire and smoke move back with the ground that the aircraft flies over, in units a second.</summary>
    public Vector3 Drift { get; set; }

    /// <summary>
    /// Added to <see cref="Drift"/> for each unit below the height of 0, so that a fire on the ground stays at its place there.
    /// </summary>
    public Vector3 DriftBelow { get; set; }

    /// <summary>Height of the ground, into which nothing of them dips.</summary>
    public float Ground { get; set; } = float.NegativeInfinity;

    /// <summary>From a white flash to a few dark puffs.</summary>
    /// <param name="delay">Seconds until it begins.</param>
    public void Explode(Vector3 at, float size, float seconds = 0.9f, float delay = 0) =>
        Add(Kind.Explosion, at, size, seconds, _amber, delay);

    /// <summary>Where a shot strikes. Let the body glow for two frames too (<see cref="ModelVisual.Flash"/>).</summary>
    public void Hit(Vector3 at, float size = 0.5f) => Add(Kind.Sparks, at, size, 0.16f, _spark);

    /// <summary>A short light, as at a muzzle.</summary>
    public void Light(Vector3 at, float size, Colour colour, float seconds = 0.08f) => Add(Kind.Flash, at, size, seconds, colour);

    /// <summary>A ring that widens and fades.</summary>
    public void Ring(Vector3 at, float size, Colour colour, float seconds = 0.6f) => Add(Kind.Ring, at, size, seconds, colour);

    /// <summary>One puff, as behind something that burns. Warm at first, then cold; it widens and thins.</summary>
    public void Smoke(Vector3 at, float size, float seconds = 0.8f) => Add(Kind.Smoke, at, size, seconds, _soot);

    public void Clear() => _count = 0;

    public void Update()
    {
        for (int i = 0; i < _count; i++)
        {
            ref Blast blast = ref _blasts[i];
            bool waits = blast.Age < 0;
            blast.Age += Time.Delta / blast.Lifetime;
            if (waits && blast.Age >= 0)
                Begin(ref blast);
            blast.At += (Drift + DriftBelow * MathF.Max(0, -blast.At.Y)) * Time.Delta;
            if (blast.Age < 1)
                continue;
            // Keep the order: later explosions are drawn over earlier ones.
            Array.Copy(_blasts, i + 1, _blasts, i, --_count - i);
            i--;
        }
    }

    protected internal override void Draw(View view)
    {
        for (int i = 0; i < _count; i++)
        {
            ref readonly Blast blast = ref _blasts[i];
            if (blast.Age < 0)
                continue;
            float left = 1 - blast.Age;
            (Vector3 at, float size) = view.Above(Ground, blast.At, blast.Size, Depth);
            switch (blast.Kind)
            {
                case Kind.Explosion:
                    DrawExplosion(view, at, size, blast.Age, blast.Seed, blast.Glares);
                    break;
                case Kind.Sparks:
                    DrawSparks(view, at, size, blast.Age, blast.Seed, blast.Colour);
                    break;
                case Kind.Flash:
                    view.Halo(at, size, blast.Colour.Faded(left));
                    view.Halo(at, size * 0.4f, Colour.White.Faded(left * blast.Colour.A));
                    break;
                case Kind.Smoke:
                    view.Disc(at, size * (0.5f + 0.9f * MathF.Sqrt(blast.Age)),
                        Colour.Mix(_ember, blast.Colour, MathF.Min(1, blast.Age * 5)).WithAlpha(0.75f * left * MathF.Min(1, left * 2)),
                        GlowShape.Ball);
                    break;
                default:
                    view.Ring(at, size * MathF.Sqrt(blast.Age), size * 0.3f, blast.Colour.Faded(left * left));
                    break;
            }
        }
    }

    /// <summary>
    /// A white flash with a glint, a ball of fire that jumps out and then hangs, burning shards, a ring that runs off, and
    /// smoke that comes apart.
    /// </summary>
    /// <param name="age">From 0 to 1. The same seed always gives the same fire.</param>
    /// <param name="glares">Whether its flash lights up everything around it.</param>
    public static void DrawExplosion(View view, Vector3 at, float size, float age, uint seed, bool glares)
    {
        var random = new Scatter(seed);
        float left = 1 - age, burst = 1 - left * left * left; // out at once, then slower and slower
        float fire = MathF.Max(0, 1 - age * 1.45f), flash = MathF.Max(0, 1 - age * 9), reach = size * (0.42f + 0.78f * burst);
        view.Halo(at, reach * 3.2f, _amber.Faded(0.5f * fire));
        DrawFireball(view, at, reach, age, fire, ref random, Graphics.Quality == Quality.Low ? 14 : size < 0.6f ? 22 : 34);
        view.Disc(at + Vector3.UnitY * reach * 1.5f, reach * 1.1f, _pale.Faded(0.55f * fire));
        DrawShards(view, at, size, age, ref random, size < 0.6f ? 5 : 9);

        view.Ring(at, size * (0.6f + 1.9f * burst), size * (0.5f + 0.9f * burst), _amber.Faded(0.3f * MathF.Max(0, 1 - age * 2.4f)));
        if (flash <= 0)
            return;
        view.Halo(at, size * (glares ? 3.4f : 1.4f), _pale.Faded(0.8f * flash));
        float tilt = random.Between(-0.3f, 0.3f), glint = size * (1.3f + 1.2f * flash);
        Vector3 way = new Vector3(MathF.Cos(tilt), 0, MathF.Sin(tilt)) * glint;
        view.Streak(at - way, at + way, size * 0.5f, Colour.White.Faded(flash));
        way = new Vector3(-way.Z, 0, way.X) * 0.6f;
        view.Streak(at - way, at + way, size * 0.4f, Colour.White.Faded(flash));
    }

    private static void DrawFireball(View view, Vector3 at, float reach, float age, float fire, ref Scatter random, int puffs)
    {
        float wide = puffs < 30 ? 1.2f : 1, turn = random.Between(0, MathF.Tau);
        for (int i = 0; i < puffs; i++)
        {
            // From the rim inwards: cold smoke, smoke lit from within, fire; the hottest on top.
            float far = MathF.Sqrt(1 - (i + 0.5f) / puffs);
            (float sine, float cosine) = MathF.SinCos(i * 2.4f + turn);
            var way = new Vector3(cosine * far, 1 - far + random.Between(-0.1f, 0.1f), sine * far);
            // They cool unevenly: the fire breaks into pockets instead of shrinking to one ball.
            float heat = Math.Clamp(fire * 1.8f * random.Between(1 - 0.7f * age, 1 + 0.5f * age) - far * (1.15f - 0.6f * age), 0, 1);
            float radius = reach * random.Between(0.34f, 0.56f) * wide * (1 - (1 - far) * MathF.Min(0.65f, age * 1.6f)),
                gone = random.Between(0.6f, 1.05f);
            // Each puff has an end of its own, so that the smoke tears instead of fading as a whole.
            view.Disc(at + way * reach * random.Between(0.85f, 1.15f), radius,
                Heat(heat).WithAlpha(Math.Clamp((gone - age) * 3, 0, 1) * (1 - age * 0.25f)), GlowShape.Ball);
        }
    }

    private static void DrawShards(View view, Vector3 at, float size, float age, ref Scatter random, int shards)
    {
        float left = 1 - age, thrown = 1 - left * left;
        for (int i = 0; i < shards * 3; i++)
        {
            (float sine, float cosine) = MathF.SinCos(random.Between(0, MathF.Tau));
            var way = new Vector3(cosine, random.Between(-0.2f, 0.3f), sine);
            if (i % 3 != 0)
            {
                // Sparks: quick, and gone long before the smoke.
                float spark = MathF.Max(0, 1 - age * random.Between(1.8f, 3)),
                    far = size * (0.5f + random.Between(1, 2.2f) * thrown * 1.3f);
                view.Streak(at + way * (far - size * 0.55f * spark), at + way * far, size * 0.06f, _spark.Faded(spark));
                continue;
            }

            // Pieces of what it was, each with its own tail of fire.
            float flown = size * (0.3f + random.Between(1.5f, 3) * thrown), tail = size * 0.9f * left * left;
            view.Streak(at + way * (flown - tail), at + way * flown, size * 0.16f, _ember.Faded(0.9f * left * left));
            view.Disc(at + way * flown, size * random.Between(0.06f, 0.12f) * (0.5f + 0.5f * left),
                new Colour(0.17f, 0.16f, 0.2f, MathF.Min(1, left * 3)), GlowShape.Ball);
        }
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

    private void Add(Kind kind, Vector3 at, float size, float seconds, Colour colour, float delay = 0)
    {
        seconds = MathF.Max(seconds, 0.01f);
        if (_count == Most)
            Array.Copy(_blasts, 1, _blasts, 0, --_count); // the oldest is nearly gone anyway
        _blasts[_count++] = new Blast(kind, at, size, -delay / seconds, seconds, ++_seeds, colour);
        if (delay <= 0)
            Begin(ref _blasts[_count - 1]);
    }

    /// <summary>Explosions that begin together glare together. Of those that follow soon, only one more than twice as large does.</summary>
    private void Begin(ref Blast blast)
    {
        if (blast.Kind != Kind.Explosion)
            return;
        if (Time.Now - _glare.At >= BetweenGlares || blast.Size > 2 * _glare.Size)
            _glare = (Time.Now, blast.Size);
        blast.Glares = Time.Now == _glare.At;
    }
}
