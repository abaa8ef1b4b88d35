using System.Numerics;

namespace Zentor.Engine;

/// <summary>A part of a texture with the size, in screen units, at which it was drawn by its maker.</summary>
/// <param name="Source">In pixels of the texture, from its top left corner. What bleeds out of the box is part of it.</param>
/// <param name="Size">Size of the sprite's own box, without its bleed.</param>
/// <param name="Border">Left, bottom, right, top: what keeps its size when the sprite is stretched; in screen units.</param>
public sealed record Sprite(string Name, Texture Texture, Area Source, Vector2 Size, Vector4 Border = default)
{
    /// <summary>
    /// Width of the part outside the sprite's own box that is drawn with it: shadows and halos. Left, bottom, right, top.
    /// </summary>
    public Vector4 Bleed { get; init; }

    /// <summary>Pixels of the texture for one unit of the screen, as long as the sprite has its own size.</summary>
    public Vector2 Density => Source.Size / new Vector2(Size.X + Bleed.X + Bleed.Z, Size.Y + Bleed.Y + Bleed.W);
}
