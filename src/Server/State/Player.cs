using Zentor.Networking;

namespace Zentor.Server.State;

/// <summary>One account in memory: the objects that its client sees, and the records that only the servers see.</summary>
public sealed class Player
{
    /// <summary>
    /// Range of object numbers for each player. They differ between players, since a client may see objects of several.
    /// </summary>
    internal const long NumbersEach = 1_000_000_000;

    private readonly HashSet<CoreID> _removed = [];

    internal Player(long id, CoreObjectManager store, Outbox? outbox = null)
    {
        Id = id;
        Store = store;
        Outbox = outbox ?? new Outbox();
    }

    public long Id { get; }

    /// <summary>This player's objects alone.</summary>
    public CoreObjectManager Store { get; }

    public Account Account => field ??= Store.getCoreObject<Account>(Networking.Account.Category, Id)!;

    public Records Records { get; } = new();

    /// <summary>The code of the device that plays now. Only kept in memory.</summary>
    internal string DeviceCode { get; set; } = "";

    internal Outbox Outbox { get; }

    /// <summary>Time of the player's last request. If the clock shows an earlier time, it was set back since.</summary>
    internal long Served { get; set; } = long.MaxValue;

    internal bool HasChanged => !Store.Changes!.IsEmpty || _removed.Count > 0 || Records.HasChanged;

    /// <summary>The player's object with that number; null if there is none.</summary>
    public T? Find<T>(long number) where T : CoreObject => Store.findCoreObject(new CoreID(typeof(T).Name, number)) as T;

    /// <summary>The objects of a list that are still there.</summary>
    public IEnumerable<T> All<T>(IReadOnlyList<CoreID>? ids) where T : CoreObject =>
        (ids ?? []).Select(id => Find<T>(id.ID)).OfType<T>();

    /// <summary>
    /// A new object with a number of its own, or with the given one. Put it into one of the account's lists. Own numbers are
    /// negative: windows take 0 and above for "not there".
    /// </summary>
    public T Add<T>(long? number = null) where T : CoreObject =>
        (T)Store.createCoreObject(new CoreID(typeof(T).Name, number ?? -(Id * NumbersEach + ++Records[Record.LastObject])));

    /// <summary>Take it out of the lists first.</summary>
    public void Remove(CoreObject item)
    {
        Store.removeCoreObject(item.ID);
        _removed.Add(item.ID);
    }

    internal CoreID[] TakeRemoved()
    {
        CoreID[] removed = [.. _removed];
        _removed.Clear();
        return removed;
    }
}
