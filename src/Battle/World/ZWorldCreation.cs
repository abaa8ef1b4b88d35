namespace Zentor.Battle;

/// <summary>What a world is made from.</summary>
public struct ZWorldCreation
{
    public int RandomSeed;

    /// <summary>The picture; without one the battle runs all the same.</summary>
    public IWorldBehaviour? Behaviour;

    public ZWorldConfig Configuration;
}
