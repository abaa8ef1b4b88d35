using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>Stars above the camera. They twinkle, and those near the horizon are faint in the evening's light.</summary>
public sealed class Stars : Visual
{
    private const float Away = 300;

    [FromTemplate]
    public int Count { get; set; } = 90;

    /// <summary>Degrees above the horizon between which the stars fade in.</summary>
    [FromTemplate]
    public float From { get; set; } = 9;

    [FromTemplate]
    public float To { get; set; } = 30;

    /// <summary>Degrees to both sides of the object's direction.</summary>
    [FromTemplate]
    public float Spread { get; set; } = 20;

    protected override void Draw(View view)
    {
        var random = new Scatter(5);
        float heading = Transform.Rotation == Quaternion.Identity ? 0 : MathF.Atan2(Transform.Ahead.X, Transform.Ahead.Z);
        for (int i = 0; i < Count; i++)
        {
            float side = heading + random.Between(-Spread, Spread) * MathF.PI / 180, height = MathF.Sqrt(random.Next());
            float up = float.Lerp(From, To, height) * MathF.PI / 180, size = random.Next(), bright = random.Between(0.4f, 1) * height;
            float twinkle = 0.75f + 0.25f * MathF.Sin(view.Time * random.Between(0.8f, 2.4f) + i);
            Vector3 at = view.Eye + new Vector3(MathF.Sin(side) * MathF.Cos(up), MathF.Sin(up), MathF.Cos(side) * MathF.Cos(up)) * Away;
            view.Disc(at, float.Lerp(0.45f, 1.1f, size * size * size), Colour.White.Faded(bright * twinkle));
        }
    }
}
