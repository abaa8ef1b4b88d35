using Zentor.Engine;
using Zentor.Game.BattleView;

namespace Zentor.Workbench.Driving;

/// <summary>Steers a battle by touches on the screen, as a player does.</summary>
internal interface IHand
{
    /// <param name="frame">Pictures since the battle was made.</param>
    /// <param name="isDown">The finger lies on the screen.</param>
    IEnumerable<InputEvent> Move(ZWorldBehaviour battle, int frame, bool isDown);
}
