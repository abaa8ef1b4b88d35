using System.Numerics;

namespace Zentor.Engine;

/// <summary>Smoke that widens and thins behind its object, with a fiery start.</summary>
public sealed class Trail : Visual, ILateUpdated
{
    private const int MostPoints = 32;
    private const float Curls = 4.2f; // a second

    /// <summary>Number of points over which smoke and fire fade towards their beginning, which would look cut off.</summary>
    private const int Wisp = 5;

    private readonly Vector3[] _path = new Vector3[MostPoints];
    private readonly double[] _times = new double[MostPoints];
    private int _count;
    private int _newest;
    private bool _ended;

    public Colour Smoke { get; set; } = Colour.Parse("#AEBBCB");

    /// <summary>Without opacity for smoke alone.</summary>
    public Colour Fire { get; set; } = Colour.Parse("#FFB547");

    public float Width { get; set; } = 0.17f;

    /// <summary>Seconds until the smoke is gone.</summary>
    public float Lifetime { get; set; } = 0.9f;

    /// <summary>Added to every point of the path for each second: ground that scrolls takes the smoke along.</summary>
    public Vector3 Drift { get; set; }

    /// <summary>Begins anew, for an object that is used again elsewhere.</summary>
    public void Restart()
    {
        _count = 0;
        _ended = false;
    }

    /// <summary>The object burns no more. Its smoke stays and thins out.</summary>
    public void BurnOut() => _ended = true;

    public void LateUpdate()
    {
        if (Drift != Vector3.Zero)
            for (int i = 0; i < _count; i++)
                _path[(_newest - i + MostPoints) % MostPoints] += Drift * Time.Delta;
        if (_ended || _count > 0 && Time.Now - _times[_newest] < Lifetime / (MostPoints - 2))
            return;
        _newest = (_newest + 1) % MostPoints;
        _path[_newest] = Transform.Position;
        _times[_newest] = Time.Now;
        _count = Math.Min(_count + 1, MostPoints);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Restart();
    }

    protected internal override void Draw(View view)
    {
        Span<RibbonPoint> smoke = stackalloc RibbonPoint[MostPoints + 1];
        Span<RibbonPoint> fire = stackalloc RibbonPoint[MostPoints + 1];
        float burns = _ended ? 0 : 1;
        smoke[0] = new RibbonPoint(Transform.Position, Width * 0.5f, Smoke.Faded(0.2f * burns));
        fire[0] = new RibbonPoint(Transform.Position, Width * 1.2f, Fire.Faded(0.9f * burns));
        int points = 1, burning = 1;
        for (int i = 0; i < _count; i++)
        {
            int index = (_newest - i + MostPoints) % MostPoints;
            float age = (float)(Time.Now - _times[index]) / Lifetime;
            if (age >= 1)
                break;
            if (Vector3.DistanceSquared(_path[index], smoke[points - 1].At) < 1e-5f)
                continue;
            // Each puff drifts off a little on its own way: old smoke curls.
            (float sine, float cosine) = MathF.SinCos((float)(_times[index] * Curls % 1) * MathF.Tau);
            smoke[points++] = new RibbonPoint(_path[index] + new Vector3(sine, 0, cosine) * Width * 0.7f * age,
                Width * (0.5f + 2.1f * age), Smoke.Faded(0.8f * (1 - age) * MathF.Min(1, age * 9 + 0.25f)));
            if (age < 0.25f)
                fire[burning++] = new RibbonPoint(_path[index], Width * 1.2f, Fire.Faded(0.9f - age * 3.6f));
        }

        view.Ribbon(Thinned(smoke[..points]), GlowShape.Smoke);
        view.Ribbon(Thinned(fire[..burning]));
        view.Disc(Transform.Position - Transform.Ahead * Width, Width * 2.3f, Fire.Faded(0.8f * burns));
    }

    private static Span<RibbonPoint> Thinned(Span<RibbonPoint> trail)
    {
        for (int i = 0, wisp = Math.Min(Wisp, trail.Length); i < wisp; i++)
            trail[^(i + 1)] = trail[^(i + 1)] with { Colour = trail[^(i + 1)].Colour.Faded((float)i / wisp) };
        return trail;
    }
}
