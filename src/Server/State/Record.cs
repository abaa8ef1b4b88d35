namespace Zentor.Server.State;

/// <summary>What the servers remember of a player beside the objects that the client sees. Kept by name: add and reorder freely, rename nothing.</summary>
public enum Record
{
    /// <summary>The number that the player's latest object got.</summary>
    LastObject,
}
