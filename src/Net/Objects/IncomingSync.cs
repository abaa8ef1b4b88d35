using System.Runtime.InteropServices;
using Zentor.Core;

namespace Zentor.Networking;

/// <summary>A whole object on its way into a store.</summary>
internal struct IncomingObject(CoreSchema schema, long number, long baseID, CoreFields fields)
{
    public readonly CoreSchema Schema = schema;
    public readonly long Number = number;
    public readonly long BaseID = baseID;

    /// <summary>Null once a later entry of the same block has taken its place.</summary>
    public CoreFields? Fields = fields;
}

/// <summary>One sync block while it is read. Used again and again, so that only what the store keeps is made anew.</summary>
internal sealed class IncomingSync
{
    public static readonly ObjectPool<IncomingSync> Pool = new(() => new IncomingSync(), block => block.Clear());

    private readonly List<IncomingObject> _objects = [];
    private readonly List<CoreObjectSync> _updates = [];

    public void Read(WireReader reader)
    {
        for (int left = reader.ReadCount(sizeof(bool)); left > 0; left--)
            if (!reader.ReadBoolean()) // else the entry says that it is empty
                _objects.Add(CoreObjectBlock.Read(reader));
        for (int left = reader.ReadCount(CoreObjectSync.LeastSize); left > 0; left--)
            _updates.Add(CoreObjectSync.read(reader, PoolFactory.RentList<KeyValuePair<string, CoreValue>>()));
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
