using Zentor.Engine;
using Zentor.Game.BattleView;

namespace Zentor.Workbench.Driving;

/// <summary>Steers the aircraft among the enemies and stays there, to lose.</summary>
internal sealed class RecklessHand : IHand
{
    public IEnumerable<InputEvent> Move(ZWorldBehaviour battle, int frame, bool isDown)
    {
        if (battle.State == ZWorldBehaviourState.Preparing)
            yield break;
        if (!isDown)
            yield return new InputEvent(InputKind.PointerDown, 0, new(Screen.Width / 2, Screen.Height / 4));
        else if (Pointers.Position.Y < Screen.Height * 0.9f)
            yield return new InputEvent(InputKind.PointerMove, 0, Pointers.Position + new System.Numerics.Vector2(0, 20));
    }
}
