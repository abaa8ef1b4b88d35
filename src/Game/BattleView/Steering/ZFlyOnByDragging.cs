using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>On the button that ends a pause: whoever holds it and pulls away steers already.</summary>
public sealed class ZFlyOnByDragging : Component, IBeginDrag, IDrag
{
    [FromTemplate] private readonly ZMenuBehaviour _menu = null!;

    /// <summary>More than a hasty click moves.</summary>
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
