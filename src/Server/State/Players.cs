using System.Buffers;
using Zentor.Networking;

namespace Zentor.Server.State;

/// <summary>All accounts: read from the file when they are first asked for, written back within each request's transaction.</summary>
public sealed class Players(StateFile file)
{
    private static readonly byte[] _schemas = CoreObjectFile.Build();

    /// <summary>From this many entries on, a list is sent with its whole object, which is shorter.</summary>
    private const int LongList = 250;

    /// <summary>Players in memory before those who are away are forgotten: each takes 150 KB.</summary>
    private const int Most = 200;

    private readonly Dictionary<long, Player> _loaded = [];

    /// <summary>Changes in the present transaction, by player.</summary>
    private readonly List<(Player Player, MultiCoreObjectSync Changes)> _written = [];
    private readonly ArrayBufferWriter<byte> _buffer = new();

    /// <summary>An empty store that knows all categories.</summary>
    public static CoreObjectManager NewStore()
    {
        var store = new CoreObjectManager();
        store.MigrateFactory<MigrateCoreObject>();
        store.loadBinary(_schemas);
        return store;
    }

    /// <summary>Null for an account that doesn't exist.</summary>
    public Player? Find(long id)
    {
        if (_loaded.TryGetValue(id, out Player? player))
            return player;
        return file.Value("SELECT 1 FROM Accounts WHERE Id = $0", id) is null ? null : _loaded[id] = Load(id);
    }

    /// <summary>Makes room between two requests. Who comes back is read anew, as after a restart.</summary>
    internal void Forget(Func<long, bool> isAway)
    {
        if (_loaded.Count <= Most)
            return;
        foreach (long id in _loaded.Keys.Where(isAway).ToArray())
            _loaded.Remove(id);
    }

    /// <summary>Adds an account without any objects but itself.</summary>
    public Player Create(string showID)
    {
        file.Execute("INSERT INTO Accounts(ShowID) VALUES($0)", showID);
        long id = (long)file.Value("SELECT last_insert_rowid()")!;
        Player player = _loaded[id] = NewPlayer(id);
        player.Add<Account>(id).ShowID = showID;
        return player;
    }

    /// <summary>
    /// The ids of all objects of the player: the account first, then the newest, which a game is most likely to miss when one answer can't
    /// bring them all.
    /// </summary>
    internal List<CoreID> ObjectsOf(Player player) => file.Query(
        "SELECT Category, Number FROM Objects WHERE Account = $0 ORDER BY Category <> 'Account', Number",
        row => new CoreID(row.GetString(0), row.GetInt64(1)), player.Id);

    /// <summary>Writes the player's changes within a transaction. <see cref="Tell"/> sends them to the client after it.</summary>
    internal void Save(Player player)
    {
        MultiCoreObjectSync changes = player.Store.Changes!.Take();
        _written.Add((player, changes)); // first, so that a player who can't be written is read anew
        foreach (CoreID id in player.TakeRemoved())
            file.Execute("DELETE FROM Objects WHERE Account = $0 AND Category = $1 AND Number = $2", player.Id, id.Category, id.ID);
        foreach ((Record kind, long id, long value) in player.Records.TakeChanges())
            file.Execute("REPLACE INTO Records VALUES($0, $1, $2, $3)", player.Id, kind.ToString(), id, value);

        foreach (CoreObject item in changes.UpdateList?.Values ?? Enumerable.Empty<CoreObject>())
            Write(player, item);
        foreach (CoreObjectSync update in changes.SyncList ?? [])
            if (player.Store.findCoreObject(update.ID) is { } item) // otherwise the object was removed after the change
            {
                Write(player, item);
                if (update.Fields.Any(field => field.Value.ToCoreIDs()?.Count > LongList))
                    changes.UpdateList![item.ID] = item;
            }

        changes.SyncList?.RemoveAll(update => changes.UpdateList!.ContainsKey(update.ID));
    }

    /// <summary>After the transaction: adds its changes to the players' next answers.</summary>
    internal void Tell()
    {
        foreach ((Player player, MultiCoreObjectSync changes) in _written)
            player.Outbox.Add(changes);
        _written.Clear();
    }

    /// <summary>
    /// After a failed transaction: reads the changed players anew from the file and drops accounts that were created.
    /// </summary>
    internal void Undo()
    {
        HashSet<Player> written = [.. _written.Select(entry => entry.Player)];
        _written.Clear();
        foreach (Player player in _loaded.Values.ToArray())
        {
            if (file.Value("SELECT 1 FROM Accounts WHERE Id = $0", player.Id) is null)
                _loaded.Remove(player.Id);
            else if (player.HasChanged || written.Contains(player))
                _loaded[player.Id] = Load(player.Id, player);
        }
    }

    private static Player NewPlayer(long id, Player? before = null)
    {
        CoreObjectManager store = NewStore();
        store.Changes = new CoreChanges();
        return new Player(id, store, before?.Outbox) { DeviceCode = before?.DeviceCode ?? "" };
    }

    private Player Load(long id, Player? before = null)
    {
        Player player = NewPlayer(id, before);
        foreach (byte[] data in file.Query("SELECT Data FROM Objects WHERE Account = $0", row => row.GetFieldValue<byte[]>(0), id))
            MultiCoreObjectSync.Deserialize(new WireReader(player.Store, data));
        foreach ((string kind, long number, long value) in file.Query("SELECT Kind, Id, Value FROM Records WHERE Account = $0",
            row => (row.GetString(0), row.GetInt64(1), row.GetInt64(2)), id))
        {
            if (Enum.TryParse(kind, out Record known)) // unknown ones belong to a later version and stay in the file
                player.Records.Load(known, number, value);
        }

        // If the last number were too small, new objects would collide with old ones.
        long last = -(file.Value("SELECT min(Number) FROM Objects WHERE Account = $0", id) as long? ?? 0) - id * Player.NumbersEach;
        if (player.Records[Record.LastObject] < last || player.Records[Record.LastObject] >= Player.NumbersEach)
            player.Records[Record.LastObject] = Math.Max(last, 0);
        before?.Outbox.Renew(before.Store, player.Store);
        return player;
    }

    private void Write(Player player, CoreObject item) => Write(file, player.Id, item, _buffer);

    internal static void Write(StateFile file, long account, CoreObject item, ArrayBufferWriter<byte> buffer)
    {
        buffer.ResetWrittenCount();
        var writer = new WireWriter(item.Store);
        writer.Open(buffer);
        MultiCoreObjectSync.Serialize(writer, new MultiCoreObjectSync(new Dictionary<CoreID, CoreObject> { [item.ID] = item }, null));
        writer.Close();
        file.Execute("REPLACE INTO Objects VALUES($0, $1, $2, $3)", account, item.ID.Category, item.ID.ID, buffer.WrittenSpan.ToArray());
    }
}
