using System.Numerics;

namespace Zentor.Engine;

public enum LampShape
{
    Ball,

    /// <summary>Flat round the object's place.</summary>
    Ring,

    /// <summary>A ring in four pieces with a stroke inwards from each gap, as in a gun's sight.</summary>
    Sight,

    /// <summary>An exclamation mark that lies flat.</summary>
    Alarm,

    /// <summary>From the object downwards, wider and fainter.</summary>
    Beam,
}

/// <summary>Light that is seen but lights nothing: lamps, halos, a glow in a doorway.</summary>
public sealed class Lamp : Visual
{
    public LampShape Shape { get; set; }

    public Colour Colour { get; set; } = Colour.Parse("#FFC070");

    public float Radius { get; set; } = 0.1f;

    /// <summary>Width of a ring or a stroke; a beam's length.</summary>
    public float Width { get; set; } = 0.3f;

    /// <summary>A white heart, for lamps that one looks into.</summary>
    public bool Heart { get; set; }

    protected internal override void Draw(View view)
    {
        Vector3 at = Transform.Position;
        switch (Shape)
        {
            case LampShape.Ring:
                view.Ring(at, Radius, Width, Colour);
                break;
            case LampShape.Sight:
                view.Sight(at, Radius, Width, Colour);
                break;
            case LampShape.Alarm:
                view.Ribbon(
                    [new(at + Vector3.UnitZ * Radius, Width, Colour), new(at - Vector3.UnitZ * Radius * 0.25f, Width * 0.6f, Colour)]);
                view.Disc(at - Vector3.UnitZ * Radius * 0.8f, Width * 0.6f, Colour);
                break;
            case LampShape.Beam:
                view.Ribbon([new(at, Radius / 5, Colour), new(at - Vector3.UnitY * Width, Radius, Colour.Faded(0))]);
                break;
            default:
                view.Disc(at, Radius, Colour);
                break;
        }

        if (Heart)
            view.Disc(at, Radius / 3, Colour.White.Faded(Colour.A));
    }
}
