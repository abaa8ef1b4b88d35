using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// On the buttons over the battle: in a pause, dragging from one steers the aircraft at once. Whoever has let go of it there presses there
/// again.
/// </summary>
public sealed class ZFlyOnByDragging : Component, IBeginDrag, IDrag
{
    /// <summary>More than the pointer moves in a hasty click. Whoever slips on a button in flight still means it.</summary>
    public float DragThreshold => Scene is { IsPause: true } ? 40 : float.PositiveInfinity;

    private ZWorldBehaviour? Scene => Object.GetInParents<ZBattleUIBehaviour>()?.m_WorldBehaviour;

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (Scene?.MoveBehaviour is { } steering)
            Pointers.PassPress(pointer, steering.Object);
    }

    public void OnDrag(PointerEvent pointer)
    {
    }
}
