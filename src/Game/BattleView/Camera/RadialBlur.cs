using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// The feeling of speed in a rush: streaks of air that shoot past the middle of the picture towards its edges. Blurring the
/// picture itself would cost a machine without a graphics card half of its pictures.
/// </summary>
public sealed class RadialBlur : Visual
{
    private const int Streaks = 56;
    private const float Depth = 6;

    private static readonly Colour _air = Colour.Parse("#CFE6FF");

    private Tween? _tween;

    public float FullStrength { get; set; } = 1;

    public float FadeInDuration { get; set; } = 0.2f;

    public float FadeOutDuration { get; set; } = 0.2f;

    public float Strength { get; private set; }

    public void Show() => FadeTo(FullStrength, FadeInDuration);

    public void Hide() => FadeTo(0, FadeOutDuration);

    protected override void Draw(View view)
    {
        if (Strength <= 0.01f)
            return;
        Vector3 right = Transform.Right, up = Transform.Up, centre = Transform.Position + Transform.Ahead * Depth;
        float tall = Depth * MathF.Tan(view.FieldOfView * MathF.PI / 360), wide = tall * view.Place.Width / view.Place.Height;
        for (int i = 0; i < Streaks; i++)
        {
            var random = new Scatter((uint)i + 7);
            float round = random.Between(0, MathF.Tau), far = (view.Time * random.Between(1.6f, 2.6f) + random.Next()) % 1;
            (float sine, float cosine) = MathF.SinCos(round);
            Vector3 way = right * cosine * wide * 1.5f + up * sine * tall * 1.2f;
            float from = 0.45f + 0.75f * far;
            view.Streak(centre + way * from, centre + way * (from + 0.22f), 0.012f + 0.02f * far, _air.Faded(Strength * 0.3f * far));
        }
    }

    private void FadeTo(float strength, float seconds)
    {
        _tween?.Kill();
        _tween = Tween.To(() => Strength, value => Strength = value, strength, seconds, this);
    }
}
