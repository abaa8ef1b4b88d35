/*
 * Makes stores that are ready for use, and collects in a byte array what a callback writes.
 */
namespace Zentor.Networking.Tests;

internal static class Stores
{
    /// <summary>A store of its own, with the game's schemas and views.</summary>
    public static CoreObjectManager New()
    {
        var store = new CoreObjectManager();
        store.MigrateFactory<MigrateCoreObject>();
        // A file that doesn't load fails here, not later at some object that is missing.
        Assert.True(store.loadBinary(CoreObjectFile.Build()));
        return store;
    }

    public static byte[] Write(CoreObjectManager store, Action<WireWriter> write)
    {
        var output = new System.Buffers.ArrayBufferWriter<byte>();
        var writer = new WireWriter(store);
        writer.Open(output);
        write(writer);
        writer.Close();
        return output.WrittenSpan.ToArray();
    }
}
