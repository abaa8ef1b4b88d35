using System.Numerics;

namespace Zentor.Game.BattleView;

/// <summary>A point of the curve that gives the ground's height.</summary>
public sealed class ZTileMapHeightInfo
{
    /// <summary>Position along the map (x) and height (y).</summary>
    public Vector2 Position;

    /// <summary>The handle of the Bézier curve, from the point.</summary>
    public Vector2 ControlPoint;

    /// <summary>Height between two points, on the Bézier curve through them.</summary>
    public static float LerpHeight(ZTileMapHeightInfo a, ZTileMapHeightInfo b, float position)
    {
        float s = (position - a.Position.X) / (b.Position.X - a.Position.X);
        float h0 = a.Position.Y, h1 = h0 + a.ControlPoint.Y, h3 = b.Position.Y, h2 = h3 + b.ControlPoint.Y;
        float left = Mix(h0, h1), middle = Mix(h1, h2), right = Mix(h2, h3);
        return Mix(Mix(left, middle), Mix(middle, right));

        float Mix(float from, float to) => from + (to - from) * s;
    }
}
