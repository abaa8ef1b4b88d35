using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>A place on a visual that buffs know by its number.</summary>
public sealed class ZEntityBehaviourLink
{
    public int ID;
    public SceneObject LinkTo = null!;
}
