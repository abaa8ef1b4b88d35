using Zentor.Engine;
using Zentor.Game.BattleView;

namespace Zentor.Workbench.Driving;

/// <summary>The finger that steers a battle. It knows nothing but the screen: what it does goes the way of every touch.</summary>
internal interface IHand
{
    /// <param name="frame">Pictures since the battle was made.</param>
    /// <param name="isDown">The finger lies on the screen.</param>
    IEnumerable<InputEvent> Move(ZWorldBehaviour battle, int frame, bool isDown);
}
