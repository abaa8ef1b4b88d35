using Zentor.Networking;

namespace Zentor.Server.State;

/// <summary>
/// Changes that the client still has to get. If an answer is lost with its
/// connection, its changes are sent again on the next one.
/// </summary>
internal sealed class Outbox
{
    /// <summary>More answers than a client has calls under way.</summary>
    private const int Remembered = 32;

    /// <summary>
    /// Updates that may wait at a login. In place of more the whole objects are sent: a program that logs in again and again never takes
    /// them.
    /// </summary>
    private const int MostUpdates = 100;

    private readonly Queue<CoreID[]> _sent = new();
    private readonly Dictionary<CoreID, CoreObject> _objects = [];
    private readonly List<CoreObjectSync> _updates = [];
    private List<CoreID> _missed = [];
    private long _client;

    public bool IsEmpty => _objects.Count == 0 && _updates.Count == 0 && _missed.Count == 0;

    public void Add(MultiCoreObjectSync changes)
    {
        foreach ((CoreID id, CoreObject item) in changes.UpdateList ?? [])
            _objects[id] = item;
        _updates.RemoveAll(update => _objects.ContainsKey(update.ID)); // older than the whole object
        _updates.AddRange(changes.SyncList ?? []);
    }

    /// <summary>The changes for the next answer. Those that don't fit wait for the one after it.</summary>
    /// <param name="store">The player's store.</param>
    /// <param name="room">Bytes left in the answer.</param>
    public MultiCoreObjectSync Take(CoreObjectManager store, int room)
    {
        if (IsEmpty)
            return default;

        var measure = new SyncMeasure(store);
        bool Fits(int size) => (room -= size) >= 0;

        // New objects first, and the account only if there is room left: its lists refer to them. Then single fields.
        Dictionary<CoreID, CoreObject> objects = _objects.OrderBy(IsAccount)
            .TakeWhile(entry => Fits(measure.SizeOf(entry.Value))).ToDictionary();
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
        // The client reads them in this order, and windows follow the account's lists at once: what they name must be there.
        return new MultiCoreObjectSync(objects.OrderBy(IsAccount).ToDictionary(entry => entry.Key, entry => entry.Value.Copy()), updates);

        static bool IsAccount(KeyValuePair<CoreID, CoreObject> entry) => entry.Key.Category == Account.Category;
    }

    /// <summary>After a failed transaction: replaces waiting objects by those that were read anew from the file.</summary>
    public void Renew(CoreObjectManager before, CoreObjectManager now)
    {
        foreach ((CoreID id, CoreObject item) in _objects.ToArray())
        {
            if (item.Store != before)
                continue; // a copy of another player's object
            if (now.findCoreObject(id) is { } restored)
                _objects[id] = restored;
            else
                _objects.Remove(id);
        }
    }

    /// <summary>A new connection has begun. All changes sent on the last one may be missing and are sent again.</summary>
    /// <param name="client">The number of the client program; 0 for one that has none, which may be another one each time.</param>
    /// <param name="all">All objects of the player: any may be missing after a restart of the servers, and at a game that was left open
    /// while another computer played.</param>
    public void Reconnect(long client, IEnumerable<CoreID> all)
    {
        _missed = client != 0 && client == _client ? [.. _sent.Reverse().SelectMany(ids => ids).Concat(_missed).Distinct()] : [.. all];
        _sent.Clear();
        _client = client;
        if (_updates.Count <= MostUpdates)
            return; // each counts: the client's badges also look when a value has changed and changed back
        _missed = [.. _missed.Union(_updates.Select(update => update.ID))];
        _updates.Clear();
    }

    /// <summary>Forgets all changes, because the client is about to get all objects.</summary>
    public void Clear()
    {
        _missed.Clear();
        _sent.Clear();
        _objects.Clear();
        _updates.Clear();
    }
}
