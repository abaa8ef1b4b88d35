using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>A visual that is used again and again.</summary>
public abstract class ZRecycableBehaviour : Component
{
    /// <summary>Of the template that it was made from.</summary>
    public int Identifier { get; set; }

    public abstract void OnRecycle();
}
