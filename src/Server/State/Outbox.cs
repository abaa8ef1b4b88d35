using Zentor.Networking;

namespace Zentor.Server.State;

/// <summary>
/// Changes on their way to the client. An answer that is lost with its connection has changed the player all the same:
/// the next connection is told again what the client may have missed.
/// </summary>
internal sealed class Outbox
{
    /// <summary>More answers than a client has calls under way.</summary>
    private const int Remembered = 32;

    private const int PartSize = 40_000;

    private readonly Queue<CoreID[]> _sent = new();
    private Dictionary<CoreID, CoreObject> _objects = [];
    private List<CoreObjectSync> _updates = [];
    private List<CoreID> _missed = [];
    private bool _hasSpoken;

    public void Add(MultiCoreObjectSync changes)
    {
        foreach ((CoreID id, CoreObject item) in changes.UpdateList ?? [])
            _objects[id] = item;
        _updates.AddRange(changes.SyncList ?? []);
    }

    /// <summary>What the next answer carries.</summary>
    public MultiCoreObjectSync Take(CoreObjectManager store)
    {
        if (_missed.Count > 0)
            AddMissed(store);
        if (_objects.Count == 0 && _updates.Count == 0)
            return default;

        var sync = new MultiCoreObjectSync(_objects, _updates);
        _sent.Enqueue([.. _objects.Keys, .. _updates.Select(update => update.ID)]);
        if (_sent.Count > Remembered)
            _sent.Dequeue();
        (_objects, _updates) = ([], []);
        return sync;
    }

    /// <summary>A new connection has come. Nobody knows what the last one still heard.</summary>
    /// <param name="all">Everything the player has: what may be missing when this program never spoke to the client.</param>
    public void Reconnect(IEnumerable<CoreID> all)
    {
        _missed = _hasSpoken ? [.. _sent.Reverse().SelectMany(ids => ids).Concat(_missed).Distinct()] : [.. all];
        _sent.Clear();
        _hasSpoken = true;
    }

    /// <summary>The client is being told everything.</summary>
    public void Clear()
    {
        _missed.Clear();
        _sent.Clear();
        _objects.Clear();
        _updates.Clear();
    }

    private void AddMissed(CoreObjectManager store)
    {
        CoreObject[] missed = [.. _missed.Select(store.findCoreObject).OfType<CoreObject>()];
        Dictionary<CoreID, CoreObject> part = MultiCoreObjectSync.Split(store, missed, PartSize).First().UpdateList!;
        foreach ((CoreID id, CoreObject item) in part)
            _objects[id] = item;
        _missed = [.. missed.Select(item => item.ID).Where(id => !part.ContainsKey(id))];
    }
}
