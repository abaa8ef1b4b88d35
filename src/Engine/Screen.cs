using System.Numerics;

namespace Zentor.Engine;

/// <summary>The screen as the game knows it, whatever the window's size: 900 x 1600 units, all of it safe.</summary>
public static class Screen
{
    public const float Width = 900;
    public const float Height = 1600;

    public static Vector2 Size => new(Width, Height);

    public static Area Area => new(Vector2.Zero, Size);
}
