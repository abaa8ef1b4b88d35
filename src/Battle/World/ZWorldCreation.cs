namespace Zentor.Battle;

/// <summary>Parameters of a new world.</summary>
public struct ZWorldCreation
{
    public int RandomSeed;

    /// <summary>Shows the battle; null to run it without a picture.</summary>
    public IWorldBehaviour? Behaviour;

    public ZWorldConfig Configuration;
}
