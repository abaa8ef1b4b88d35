using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>
/// On the buttons over the battle: dragging from one steers the aircraft, if nobody does. Whoever has let go of it there presses there again.
/// </summary>
public sealed class ZFlyOnByDragging : Component, IBeginDrag, IDrag
{
    /// <summary>
    /// In a pause, more than the pointer moves in a hasty click. In flight whoever slips on a button still means it; but a race goes on
    /// while its player presses there, and once the button is left behind the press is no click any more.
    /// </summary>
    public float DragThreshold => Scene switch
    {
        { IsPause: true } => 40,
        { IsFreezed: false, MoveBehaviour.HaveControl: false } => Rect.Width,
        _ => float.PositiveInfinity,
    };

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
