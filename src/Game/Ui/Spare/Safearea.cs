using System.Numerics;
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>
/// Keeps an element within the visible part of the screen, or lets a child of such an element reach the screen's edges again.
/// </summary>
public sealed class Safearea : Component
{
    public enum ResizeMode
    {
        Set,
        Unset,
    }

    [FromTemplate] private readonly ResizeMode mode = ResizeMode.Set;

    protected override void OnCreated()
    {
        Area safe = GameTools.GetScaledSafeArea();
        Area area = mode == ResizeMode.Set ? safe : new Area(-safe.Min, GameTools.GetScaledScreenSize());
        Rect.AnchorMin = Rect.AnchorMax = Vector2.Zero;
        Rect.OffsetMin = area.Min;
        Rect.OffsetMax = area.Max;
    }
}
