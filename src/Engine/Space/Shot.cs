using System.Numerics;

namespace Zentor.Engine;

public enum ShotKind
{
    /// <summary>A gun's: coloured light round a white heart, along the object's way ahead.</summary>
    Bolt,

    /// <summary>
    /// Slow and round. A white heart in a coloured ring with a dark edge reads on every ground, and nothing burns above it.
    /// </summary>
    Orb,
}

/// <summary>A shot made of light, at its object's place.</summary>
public sealed class Shot : Visual
{
    private static readonly Colour _edge = new(0.1f, 0.01f, 0.04f, 0.9f);
    private static readonly Colour _heart = new(1, 0.94f, 0.84f);

    public ShotKind Kind { get; set; }

    public Colour Colour { get; set; } = Colour.Parse("#35C8F0");

    /// <summary>A bolt's length; an orb's is its radius.</summary>
    public float Length { get; set; } = 0.75f;

    /// <summary>Width of a bolt.</summary>
    public float Width { get; set; } = 0.09f;

    protected internal override void Draw(View view)
    {
        Vector3 at = Transform.Position;
        if (Kind == ShotKind.Bolt)
            DrawBolt(view, at, Transform.Ahead, Length, Width, Colour);
        else
            DrawOrb(view, at, Length, Colour);
    }

    /// <summary>Draws a shot without a scene object: for scenes with many shots.</summary>
    public static void DrawBolt(View view, Vector3 at, Vector3 ahead, float length, float width, Colour colour)
    {
        Vector3 half = ahead * length / 2;
        view.Streak(at - half * 1.3f, at + half * 1.15f, width * 3.2f, colour.Faded(0.55f));
        view.Streak(at - half, at + half, width * 1.6f, colour);
        view.Streak(at - half * 0.7f, at + half, width * 0.8f, Colour.White.Faded(colour.A));
    }

    public static void DrawOrb(View view, Vector3 at, float radius, Colour colour)
    {
        view.Disc(at, radius * 3.6f, colour.Faded(0.85f));
        view.Disc(at, radius * 1.6f, _edge.Faded(colour.A), GlowShape.Dot);
        view.Disc(at, radius * 1.25f, colour, GlowShape.Dot);
        view.Disc(at, radius * 0.85f, _heart.Faded(colour.A), GlowShape.Dot);
    }
}
