using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>A place on a visual to which buffs are attached by its number.</summary>
public sealed class ZEntityBehaviourLink
{
    public int ID;
    public SceneObject LinkTo = null!;
}
