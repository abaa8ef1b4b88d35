using Zentor.Core;

namespace Zentor.Networking;

/// <summary>
/// The block that ends most answers: player state that the request changed, as whole objects and as single fields.
/// Reading it applies it, so an answer that has arrived holds none of it any more: the store does.
/// </summary>
public readonly struct MultiCoreObjectSync(Dictionary<CoreID, CoreObject>? updateList, List<CoreObjectSync>? syncList)
{
    public delegate void SyncEventHandler(MultiCoreObjectSync block);

    /// <summary>Called with a copy of each block just before it is applied. For tools; the game doesn't set it.</summary>
    public static SyncEventHandler? OnSync { get; set; }

    /// <summary>Whole objects; null for none.</summary>
    public Dictionary<CoreID, CoreObject>? UpdateList { get; } = updateList;

    /// <summary>Single fields in wire order; null for none.</summary>
    public List<CoreObjectSync>? SyncList { get; } = syncList;

    public static void Serialize(WireWriter writer, MultiCoreObjectSync block)
    {
        writer.Write(block.UpdateList?.Count ?? 0);
        if (block.UpdateList is not null)
            foreach (CoreObject item in block.UpdateList.Values)
                CoreObjectBlock.Write(writer, item);

        writer.Write(block.SyncList?.Count ?? 0);
        if (block.SyncList is not null)
            foreach (CoreObjectSync update in block.SyncList)
                update.write(writer);
    }

    /// <summary>Reads a whole block, then applies it to the reader's store: a block that can't be read changes nothing.</summary>
    public static MultiCoreObjectSync Deserialize(WireReader reader)
    {
        IncomingSync block = IncomingSync.Pool.Rent();
        try
        {
            block.Read(reader);
            if (OnSync is { } listener)
                Tell(listener, block.Copy(reader.Store));
            block.ApplySync(reader.Store);
            return default;
        }
        finally
        {
            IncomingSync.Pool.Return(block);
        }
    }

    private static void Tell(SyncEventHandler listener, MultiCoreObjectSync block)
    {
        try
        {
            listener(block);
        }
        catch (Exception error)
        {
            Log.Error(error, nameof(OnSync)); // the answer must still arrive
        }
    }

    /// <summary>Cuts whole objects into blocks that each fit one frame beside an answer's other fields.</summary>
    public static IEnumerable<MultiCoreObjectSync> Split(CoreObjectManager store, IEnumerable<CoreObject> objects, int limit = 60_000)
    {
        var measure = new SyncMeasure(store);
        var part = new Dictionary<CoreID, CoreObject>();
        int size = 0;
        foreach (CoreObject item in objects)
        {
            int more = measure.SizeOf(item);
            if (size + more > limit && part.Count > 0)
            {
                yield return new MultiCoreObjectSync(part, null);
                part = [];
                size = 0;
            }

            part[item.ID] = item;
            size += more;
        }

        yield return new MultiCoreObjectSync(part, null);
    }
}
