using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// The search light that an enemy throws ahead of it. Its edges are sharp, so that the player sees where the dark begins.
/// </summary>
public sealed class SearchBeam : Visual
{
    private const float Start = 0.6f;

    /// <summary>Length in units of the battle. Its search ends at 15, where the light can still be seen.</summary>
    public float Length { get; set; } = 17;

    /// <summary>Degrees from the middle to either edge: the same as the search of the battle itself.</summary>
    public float Angle { get; set; } = 12;

    public Colour Colour { get; set; } = Colour.Parse("#FFD08A");

    protected override void Draw(View view)
    {
        Matrix4x4 place = Transform.LocalToWorld;
        Vector3 at = place.Translation, ahead = Vector3.Normalize(new Vector3(place.M31, 0, place.M33));
        var side = new Vector3(ahead.Z, 0, -ahead.X);
        float spread = MathF.Tan(Angle * (MathF.PI / 180));

        Span<RibbonPoint> light = stackalloc RibbonPoint[5];
        Span<RibbonPoint> edge = stackalloc RibbonPoint[5];
        for (int i = 0; i < light.Length; i++)
        {
            float share = i / (light.Length - 1f), far = float.Lerp(Start, Length, share);
            light[i] = new RibbonPoint(at + ahead * far, 2.3f * spread * far, Colour.Faded(0.38f * (1 - share * share)));
        }

        view.Ribbon(light);
        for (int way = -1; way <= 1; way += 2)
        {
            for (int i = 0; i < edge.Length; i++)
            {
                float share = i / (edge.Length - 1f), far = float.Lerp(Start, Length, share);
                edge[i] = new RibbonPoint(at + (ahead + side * way * spread) * far, 0.12f, Colour.Faded(0.55f * (1 - MathF.Pow(share, 4))));
            }

            view.Ribbon(edge);
        }

        view.Halo(at, 0.9f, Colour.Faded(0.5f));
    }
}
