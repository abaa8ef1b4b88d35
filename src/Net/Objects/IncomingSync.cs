using System.Runtime.InteropServices;
using Zentor.Core;

namespace Zentor.Networking;

/// <summary>A whole object on its way into a store.</summary>
internal struct IncomingObject
{
    public CoreFields Fields;
    public long Number;
    public long BaseID;

    /// <summary>The object that takes the fields, if the store knows it already.</summary>
    public CoreObject? Stored;

    /// <summary>The same block has a later entry for this object, which counts instead.</summary>
    public bool IsOutdated;
}

/// <summary>One sync block while it is read. Its lists are reused for the next block.</summary>
internal sealed class IncomingSync
{
    public static readonly ObjectPool<IncomingSync> Pool = new(() => new IncomingSync(), block => block.Clear());

    private readonly List<IncomingObject> _objects = [];
    private readonly List<CoreObjectSync> _updates = [];

    public void Read(WireReader reader)
    {
        for (int left = reader.ReadCount(sizeof(bool)); left > 0; left--)
        {
            if (reader.ReadBoolean())
                continue; // the entry says that it is empty
            CollectionsMarshal.SetCount(_objects, _objects.Count + 1);
            CoreObjectBlock.Read(reader, ref CollectionsMarshal.AsSpan(_objects)[^1]);
        }

        for (int left = reader.ReadCount(CoreObjectSync.LeastSize); left > 0; left--)
            _updates.Add(CoreObjectSync.read(reader, PoolFactory.RentList<KeyValuePair<string, CoreValue>>()));
    }

    public MultiCoreObjectSync Copy(CoreObjectManager store)
    {
        var objects = new Dictionary<CoreID, CoreObject>();
        foreach (IncomingObject incoming in _objects)
        {
            CoreObject item = store.createProxy(incoming.Fields.Schema!.Category);
            item.ID = new CoreID(incoming.Fields.Schema.Category, incoming.Number);
            item.baseID = incoming.BaseID;
            item.Fill(incoming.Fields.Copy());
            objects[item.ID] = item;
        }

        return new MultiCoreObjectSync(objects, [.. _updates.Select(update => new CoreObjectSync(update.ID, [.. update.Fields]))]);
    }

    /// <summary>Whole objects first, then the single fields.</summary>
    public void ApplySync(CoreObjectManager store)
    {
        store.sync(CollectionsMarshal.AsSpan(_objects));
        foreach (CoreObjectSync update in _updates)
            update.ApplySync(store);
    }

    private void Clear()
    {
        foreach (CoreObjectSync update in _updates)
            PoolFactory.Return(update.Fields);
        _updates.Clear();
        _objects.Clear();
    }
}
