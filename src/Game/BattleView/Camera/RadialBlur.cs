using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// The blur of a rush: the camera's picture is drawn several times, stretched from its centre. In low quality, or where the processor
/// draws, streaks of air shoot past instead.
/// </summary>
public sealed class RadialBlur : Visual
{
    private const int Streaks = 56;
    private const float Depth = 6;

    private static readonly Colour _air = Colour.Parse("#CFE6FF");

    private Tween? _tween;

    /// <summary>The point that stays sharp, from the lower left corner of the picture (0, 0) to the upper right one (1, 1).</summary>
    public Vector2 m_Center { get; set; } = new(0.5f, 0.5f);

    /// <summary>Distance between the copies of the picture that make up the blur.</summary>
    public float m_Dist { get; set; } = 1;

    /// <summary>Strength once it has faded in. The stronger, the nearer to the centre it begins.</summary>
    public float m_Strength { get; set; } = 2;

    public float m_FadeInDuration { get; set; } = 0.2f;

    public float m_FadeOutDuration { get; set; } = 0.2f;

    /// <summary>Strength at present, from 0 to <see cref="m_Strength"/>.</summary>
    public float Strength { get; private set; }

    public void Show() => FadeTo(m_Strength, m_FadeInDuration);

    public void Hide() => FadeTo(0, m_FadeOutDuration);

    protected override void Draw(View view)
    {
        if (Strength <= 0.01f || view.Eye != Transform.Position) // only the battle's own camera is blurred
            return;
        if (Graphics.Quality == Quality.High && Graphics.Device is { BlursViews: true })
            view.Blur = new ViewBlur(m_Center, m_Dist, Strength);
        else
            DrawStreaks(view, Strength / m_Strength);
    }

    private void DrawStreaks(View view, float strength)
    {
        Vector3 right = Transform.Right, up = Transform.Up, centre = Transform.Position + Transform.Ahead * Depth;
        float tall = Depth * MathF.Tan(view.FieldOfView * MathF.PI / 360), wide = tall * view.Place.Width / view.Place.Height;
        for (int i = 0; i < Streaks; i++)
        {
            var random = new Scatter((uint)i + 7);
            float round = random.Between(0, MathF.Tau), far = (view.Time * random.Between(1.6f, 2.6f) + random.Next()) % 1;
            (float sine, float cosine) = MathF.SinCos(round);
            Vector3 way = right * cosine * wide * 1.5f + up * sine * tall * 1.2f;
            float from = 0.45f + 0.75f * far;
            view.Streak(centre + way * from, centre + way * (from + 0.22f),
                0.012f + 0.02f * far, _air.Faded(strength * 0.45f * MathF.Min(1, far * 3)));
        }
    }

    private void FadeTo(float strength, float seconds)
    {
        _tween?.Kill();
        _tween = Tween.To(() => Strength, value => Strength = value, strength, seconds, this);
    }
}
