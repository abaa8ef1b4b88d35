using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>On the button that ends a pause: dragging from it steers the aircraft at once.</summary>
public sealed class ZFlyOnByDragging : Component, IBeginDrag, IDrag
{
    [FromTemplate] private readonly ZMenuBehaviour _menu = null!;

    /// <summary>More than the pointer moves in a hasty click.</summary>
    public float DragThreshold => 40;

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (_menu.m_WorldBehaviour.MoveBehaviour is { } steering)
            Pointers.PassPress(pointer, steering.Object);
    }

    public void OnDrag(PointerEvent pointer)
    {
    }
}
