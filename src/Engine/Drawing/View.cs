using System.Numerics;

namespace Zentor.Engine;

/// <summary>The meshes and lights that one camera sees in one frame. It is filled anew each frame and refers to no scene objects.</summary>
public sealed class View
{
    /// <summary>Null for the window.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>The part of the screen, in screen units, that the view fills.</summary>
    public Area Place { get; set; } = new(0, 0, 900, 1600);

    public Vector3 Eye { get; set; }

    public Quaternion Facing { get; set; } = Quaternion.Identity;

    /// <summary>Degrees from the lower to the upper edge.</summary>
    public float FieldOfView { get; set; } = 40;

    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 400;

    /// <summary>
    /// Colours behind all objects, from the top of the picture to its bottom. Empty: the view is drawn over the one before.
    /// </summary>
    public ColourStop[] Background { get; set; } = [];

    public Light Light { get; set; } = Light.Default;

    /// <summary>Seconds by which the water's swell has moved.</summary>
    public float Time { get; set; }

    /// <summary>Blurs the finished picture, where the device can.</summary>
    public ViewBlur Blur { get; set; }

    public List<MeshItem> Meshes { get; } = new(256);

    public List<GlowQuad> Glows { get; } = [];

    public void Clear()
    {
        Meshes.Clear();
        Glows.Clear();
        Blur = default;
    }
}

/// <summary>Blur of a rush: the picture seems to fly apart from one point, which stays sharp.</summary>
/// <param name="Centre">From the lower left corner of the picture (0, 0) to the upper right one (1, 1).</param>
/// <param name="Dist">Distance between the samples that make up the blur: 1 is usual.</param>
/// <param name="Strength">How soon the blur sets in on the way outwards. 0 for none.</param>
public readonly record struct ViewBlur(Vector2 Centre, float Dist, float Strength);

/// <summary>One mesh at one place.</summary>
/// <param name="Palette">Colour for each paint role, with its own shine in the fourth number. The array never changes.</param>
/// <param name="Rim">Colour of the line round flying things; null for the ground.</param>
/// <param name="Flash">Light that it gives off after a hit.</param>
public readonly record struct MeshItem(
    Mesh Mesh, Matrix4x4 Place, Vector4[] Palette, Vector3? Rim, float Opacity, Vector3 Flash, bool CastsShadow, MeshLook Look);

/// <summary>How ground, water and clouds are drawn; other meshes leave it as it is.</summary>
/// <param name="SoftEdge">1 lets the surface fade where it turns away.</param>
/// <param name="Wave">Height of the swell.</param>
/// <param name="TileLength">A whole number of waves fits into it.</param>
public readonly record struct MeshLook(float SoftEdge = 0, float Wave = 0, float TileLength = 1);

public enum GlowShape : byte
{
    /// <summary>Added to the colours below.</summary>
    Light,

    /// <summary>Covers the colours below.</summary>
    Smoke,

    /// <summary>A faceted ball, lit by the sun, that melts away at its rim.</summary>
    Ball,

    /// <summary>
    /// A plain round spot with a sharp edge, drawn above all other shapes: for shots, which the player must never overlook.
    /// </summary>
    Dot,
}

/// <summary>
/// A soft quad: its strength falls off from the middle of its texture coordinates to where their length is 1. The first
/// two corners have the start's colour, the others the end's.
/// </summary>
public readonly record struct GlowQuad(Vector3 A, Vector3 B, Vector3 C, Vector3 D, Vector2 UvA,
    Vector2 UvB, Vector2 UvC, Vector2 UvD, uint ColourStart, uint ColourEnd, GlowShape Shape);
