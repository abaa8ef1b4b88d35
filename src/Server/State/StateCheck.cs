using Microsoft.Data.Sqlite;
using Zentor.Networking;

namespace Zentor.Server.State;

/// <summary>Checks the players' file before it is used, and a copy before it is offered. Changes nothing.</summary>
internal static class StateCheck
{
    /// <summary>The fields that this program writes.</summary>
    public static readonly (string Category, string Name)[] Fields =
        [.. Players.NewStore().Schemas.SelectMany(schema => schema.ElementsDesc.Keys.Select(name => (schema.Category, name)))];

    private static readonly Lazy<HashSet<(string Table, string)>> _columns = new(() =>
    {
        using var empty = new StateFile(StateFile.InMemory);
        return ColumnsIn(empty);
    });

    /// <summary>Tables with data that can't be restored from elsewhere. Files of all versions have them.</summary>
    public static readonly string[] Essential = ["Accounts", "Objects", "Records", "Mails"];

    /// <exception cref="InvalidDataException">Some of its data can't be read.</exception>
    /// <exception cref="SqliteException">The file is damaged; see <see cref="IsDamage"/>.</exception>
    /// <exception cref="LaterStateException">The file is whole, but from a later version.</exception>
    public static void Run(StateFile file)
    {
        if (file.Version > StateFile.LatestVersion)
            throw new LaterStateException(file.FilePath); // even a damaged one is that program's to mend
        if (file.Value("PRAGMA quick_check(1)") is string finding and not "ok")
            throw new InvalidDataException(finding.ReplaceLineEndings(" "));
        HashSet<string> tables =
            [.. file.Query("SELECT name FROM sqlite_schema WHERE type = 'table' AND name NOT LIKE 'sqlite%'", row => row.GetString(0))];
        if (tables.Count == 0)
            return; // a new file without any tables
        if (Essential.Except(tables).FirstOrDefault() is { } lost)
            throw new InvalidDataException($"the table {lost} has lost its name"); // it would be made anew, without its content
        // Other versions may have fewer columns or more. But a missing column
        // beside an unknown one means that its name is damaged.
        HashSet<(string Table, string)> columns = ColumnsIn(file);
        IEnumerable<string> missing = _columns.Value.Except(columns).Select(column => column.Table);
        IEnumerable<string> unknown = columns.Except(_columns.Value).Select(column => column.Table);
        if (missing.Intersect(unknown).FirstOrDefault() is { } table)
            throw new InvalidDataException($"a column of {table} has lost its name");

        HashSet<(string, string)> present = tables.Contains(nameof(Fields)) ? FieldsIn(file) : [];
        bool hasOthers = present.Except(Fields).Any();
        if (hasOthers && !Fields.Except(present).Any())
            throw new LaterStateException(file.FilePath);
        try
        {
            Objects(file);
        }
        catch (InvalidDataException) when (hasOthers)
        {
            throw new LaterStateException(file.FilePath);
        }
    }

    /// <summary>Rebuilds damaged indexes. No data are lost, but a wrong index hides rows.</summary>
    public static void MendIndexes(StateFile file)
    {
        // The check below doesn't look into an empty index: these do.
        _ = file.Value("SELECT 1 FROM Transfers WHERE Account = 0");
        _ = file.Value("SELECT 1 FROM Replies WHERE Account = 0");
        _ = file.Value("SELECT 1 FROM Races WHERE Stage = 0");
        if (file.Value("PRAGMA integrity_check(1)") is "ok")
            return;
        try
        {
            file.Execute("REINDEX");
        }
        catch (SqliteException error)
        {
            throw new InvalidDataException(error.Message, error);
        }
    }

    /// <summary>The fields that the program knew which last wrote the file.</summary>
    public static HashSet<(string Category, string Name)> FieldsIn(StateFile file) =>
        [.. file.Query("SELECT Category, Name FROM Fields", row => (row.GetString(0), row.GetString(1)))];

    private static HashSet<(string Table, string)> ColumnsIn(StateFile file) =>
        [.. file.Query("SELECT t.name, c.name FROM sqlite_schema t, pragma_table_info(t.name) c WHERE t.type = 'table'",
            row => (row.GetString(0), row.GetString(1)))];

    /// <summary>Whether an error says that the file is damaged, rather than out of reach for the moment.</summary>
    public static bool IsDamage(Exception error)
    {
        const int Error = 1, Corrupt = 11, NoDatabase = 26;
        return error is InvalidDataException or SqliteException { SqliteErrorCode: Error or Corrupt or NoDatabase };
    }

    /// <summary>Whether the disk has failed to read or write. The file may be whole, and another try may succeed.</summary>
    public static bool IsDiskError(Exception error) => error is SqliteException { SqliteErrorCode: 10 };

    /// <summary>
    /// Reads each object once, since SQLite doesn't notice zeros within a long value. Each must be the object that its row names,
    /// and every account must have its own.
    /// </summary>
    private static void Objects(StateFile file)
    {
        CoreObjectManager store = Players.NewStore();
        try
        {
            foreach ((CoreID id, byte[] data) in file.Query("SELECT Category, Number, Data FROM Objects",
                row => (new CoreID(row.GetString(0), row.GetInt64(1)), row.GetFieldValue<byte[]>(2))))
            {
                MultiCoreObjectSync.Deserialize(new WireReader(store, data));
                if (!store.removeCoreObject(id))
                    throw new InvalidDataException($"{id} is another object");
            }
        }
        catch (Exception error) when (error is not (SqliteException or InvalidDataException))
        {
            throw new InvalidDataException(error.Message, error);
        }

        // Ignore accounts that never had any objects: early versions left them behind, and no device plays them.
        const string Lost = """
            SELECT Account FROM (SELECT Account FROM Devices UNION SELECT Account FROM Objects) one
            WHERE Account IN (SELECT Id FROM Accounts)
            AND NOT EXISTS(SELECT 1 FROM Objects own WHERE own.Account = one.Account AND Category = $0 AND Number = one.Account)
            """;
        if (file.Value(Lost, Account.Category) is { } empty)
            throw new InvalidDataException($"the account {empty} has lost its content");
        if (file.Value("SELECT Account FROM Objects WHERE Account NOT IN (SELECT Id FROM Accounts)") is { } stray)
            throw new InvalidDataException($"the account {stray} is lost");
    }
}
