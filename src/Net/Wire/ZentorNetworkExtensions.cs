namespace Zentor.Networking;

/// <summary>The two field types of messages that belong to the player's state.</summary>
public static class ZentorNetworkExtensions
{
    public static void Serialize(this WireWriter writer, CoreID id) => id.write(writer);

    public static void Serialize(this WireWriter writer, MultiCoreObjectSync block) => MultiCoreObjectSync.Serialize(writer, block);

    public static CoreID ReadCoreID(this WireReader reader) => CoreID.read(reader);

    /// <summary>Applies the block to the reader's store before it returns.</summary>
    public static MultiCoreObjectSync ReadMultiCoreObjectSync(this WireReader reader) => MultiCoreObjectSync.Deserialize(reader);
}
