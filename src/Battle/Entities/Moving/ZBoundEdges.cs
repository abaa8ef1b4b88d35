/*
 * Combinable bits by which ZMoveHandler picks the edges to test; LeftRight is 2 | 8 = 10 and All
 * is 15.
 */
namespace Zentor.Battle;

/// <summary>The edges of an area, as bits.</summary>
public static class ZBoundEdges
{
    public const int None = 0;
    public const int Top = 1;
    public const int Left = 2;
    public const int Bottom = 4;
    public const int Right = 8;
    public const int LeftRight = Left | Right;
    public const int TopBottom = Top | Bottom;
    public const int All = LeftRight | TopBottom;
}
