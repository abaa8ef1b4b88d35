using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// The sun half set, in the direction of the object: a glow on the horizon, its shine on the water, and rays that breathe.
/// </summary>
public sealed class LowSun : Visual
{
    private const float Away = 300;

    private static readonly Colour _far = new(1, 0.62f, 0.5f, 0.45f);

    [FromTemplate]
    public Colour Colour { get; set; } = Colour.Parse("#FFB06A");

    /// <summary>Size of the glow as a share of the distance.</summary>
    [FromTemplate]
    public float Size { get; set; } = 0.2f;

    [FromTemplate]
    public int Rays { get; set; } = 9;

    [FromTemplate]
    public float RayLength { get; set; } = 0.65f;

    [FromTemplate]
    public float RayStrength { get; set; } = 0.1f;

    protected override void Draw(View view)
    {
        // Places the glow on the horizon, which is at the camera's height.
        Vector3 way = Vector3.Normalize(Transform.Ahead with { Y = 0 }),
            at = view.Eye + way * Away, right = Vector3.Cross(Vector3.UnitY, way) * Away;
        AddHalves(view, at, right, Size, Colour * _far); // redder outside: its own colour, added to an orange sky, would look green
        AddHalves(view, at, right, Size * 0.4f, Colour.Faded(0.5f));
        AddHalves(view, at, right, Size * 0.12f, Colour.White.Faded(Colour.A));

        var random = new Scatter(11);
        for (int i = 0; i < Rays; i++)
        {
            float angle = float.Lerp(12, 168, (i + random.Between(0.2f, 0.8f)) / Rays) * MathF.PI / 180
                + 0.03f * MathF.Sin(view.Time * 0.11f + i * 2);
            float strength = RayStrength * (0.65f + 0.35f * MathF.Sin(view.Time * random.Between(0.2f, 0.5f) + i * 1.7f)),
                wide = random.Between(0.12f, 0.3f) * RayLength * Away;
            Vector3 ray = (right * MathF.Cos(angle) + Vector3.UnitY * (Away * MathF.Sin(angle))) * RayLength;
            view.Ribbon([new(at + ray * 0.06f, wide * 0.06f, Colour.Faded(strength)), new(at + ray, wide, Colour.Faded(0))]);
        }
    }

    /// <summary>Draws the glow above the horizon, and its flatter and fainter reflection below.</summary>
    private static void AddHalves(View view, Vector3 at, Vector3 right, float size, Colour colour)
    {
        Vector3 side = right * size, up = new(0, Away * size, 0);
        uint above = colour.Packed, below = colour.Faded(0.5f).Packed;
        view.Glows.Add(new GlowQuad(at - side, at + side, at + side + up, at - side + up,
            new(-1, 0), new(1, 0), new(1, 1), new(-1, 1), above, above, GlowShape.Light));
        view.Glows.Add(new GlowQuad(at - side, at + side, at + side - up * 0.6f, at - side - up * 0.6f,
            new(-1, 0), new(1, 0), new(1, 1), new(-1, 1), below, below, GlowShape.Light));
    }
}
