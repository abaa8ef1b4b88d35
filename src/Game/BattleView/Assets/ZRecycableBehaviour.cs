using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>A visual that goes back to a pool and is used again.</summary>
public abstract class ZRecycableBehaviour : Component
{
    /// <summary>Number of the template that it was made from.</summary>
    public int Identifier { get; set; }

    public abstract void OnRecycle();
}
