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

    private readonly Queue<CoreID[]> _sent = new();
    private readonly Dictionary<CoreID, CoreObject> _objects = [];
    private readonly List<CoreObjectSync> _updates = [];
    private List<CoreID> _missed = [];
    private bool _hasSpoken;

    public bool IsEmpty => _objects.Count == 0 && _updates.Count == 0 && _missed.Count == 0;

    public void Add(MultiCoreObjectSync changes)
    {
        foreach ((CoreID id, CoreObject item) in changes.UpdateList ?? [])
            _objects[id] = item;
        _updates.RemoveAll(update => _objects.ContainsKey(update.ID)); // older than the whole object
        _updates.AddRange(changes.SyncList ?? []);
    }

    /// <summary>What the next answer carries. What doesn't fit waits for the one after it.</summary>
    /// <param name="store">The player's.</param>
    /// <param name="room">In bytes.</param>
    public MultiCoreObjectSync Take(CoreObjectManager store, int room)
    {
        if (IsEmpty)
            return default;

        var measure = new SyncMeasure(store);
        bool Fits(int size) => (room -= size) >= 0;

        // New objects first, the account after them, single fields last: its lists name the others.
        Dictionary<CoreID, CoreObject> objects = _objects.OrderBy(entry => entry.Key.Category == Account.Category).TakeWhile(entry => Fits(measure.SizeOf(entry.Value))).ToDictionary();
        foreach (CoreID id in objects.Keys)
            _objects.Remove(id);
        List<CoreObjectSync> updates = [.. _updates.TakeWhile(update => Fits(measure.SizeOf(update)))];
        _updates.RemoveRange(0, updates.Count);

        int told = 0;
        for (; told < _missed.Count && room > 0; told++)
            if (store.findCoreObject(_missed[told]) is { } item && !objects.ContainsKey(item.ID))
            {
                if (!Fits(measure.SizeOf(item)))
                    break;
                objects.Add(item.ID, item);
            }

        _missed.RemoveRange(0, told);
        _sent.Enqueue([.. objects.Keys, .. updates.Select(update => update.ID)]);
        if (_sent.Count > Remembered)
            _sent.Dequeue();
        return new MultiCoreObjectSync(objects.ToDictionary(entry => entry.Key, entry => entry.Value.Copy()), updates);
    }

    /// <summary>Objects are only written when they leave: those of a player who was restored are taken anew.</summary>
    public void Renew(CoreObjectManager before, CoreObjectManager now)
    {
        foreach ((CoreID id, CoreObject item) in _objects.ToArray())
        {
            if (item.Store != before)
                continue; // a view of somebody else
            if (now.findCoreObject(id) is { } restored)
                _objects[id] = restored;
            else
                _objects.Remove(id);
        }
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
}
