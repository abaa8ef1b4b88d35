/*
 * Draws two opposite ribbons that turn level around the object's position, all computed from the
 * view's time, with a lamp disc that swells as either ribbon lines up with the camera's horizontal
 * direction.
 */
using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A lighthouse's lamp: two beams turn, and it flashes when one of them points at the camera.</summary>
public sealed class Beacon : Visual
{
    [FromTemplate]
    public Colour Colour { get; set; } = Colour.Parse("#FFE2A8");

    [FromTemplate]
    public float Length { get; set; } = 9;

    /// <summary>Seconds for one turn.</summary>
    [FromTemplate]
    public float Period { get; set; } = 9;

    protected override void Draw(View view)
    {
        Vector3 at = Transform.Position, towards = Vector3.Normalize((view.Eye - at) with { Y = 0 });
        (float sine, float cosine) = MathF.SinCos(view.Time / Period * MathF.Tau);
        var way = new Vector3(sine, 0, cosine);
        // The absolute value counts both beams, so the lamp flashes twice per turn; the power
        // keeps each flash short: 30 degrees off gives 0.866^24, about 0.03.
        float meets = MathF.Pow(MathF.Abs(Vector3.Dot(way, towards)), 24);
        Span<RibbonPoint> beam = [new(at, Length * 0.02f, Colour.Faded(0.5f)), new(at + way * Length, Length * 0.3f, Colour.Faded(0))];
        view.Ribbon(beam);
        beam[1] = beam[1] with { At = at - way * Length };
        view.Ribbon(beam);
        view.Disc(at, Length * float.Lerp(0.05f, 0.16f, meets), Colour.Faded(float.Lerp(0.6f, 1, meets)));
        view.Disc(at, Length * 0.03f, Colour.White);
    }
}
