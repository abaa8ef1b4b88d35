using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>A part of a buff's visual that plays.</summary>
public abstract class BuffPlayable : Component
{
    public abstract void Assign(BuffBehaviour buff);

    /// <summary>Starts the ending.</summary>
    /// <returns>Seconds that it takes.</returns>
    public abstract float Complete(BuffBehaviour buff);
}
