using Microsoft.Data.Sqlite;

namespace Zentor.Server.State;

/// <summary>
/// The file that holds everything the servers must not forget. Only its owner can read it, and only one program at a time
/// has it open: the players in memory would otherwise differ from it.
/// </summary>
public sealed class StateFile : IDisposable
{
    /// <summary>In place of a folder: nothing is kept.</summary>
    public const string InMemory = ":memory:";

    /// <summary>Of the copy that is kept of an earlier day.</summary>
    internal const string CopyEnding = ".copy";

    private const int Version = 2;

    private static readonly TimeSpan _copyAge = TimeSpan.FromHours(20);

    private const string Tables = """
        CREATE TABLE IF NOT EXISTS Accounts(Id INTEGER PRIMARY KEY AUTOINCREMENT, ShowID TEXT NOT NULL UNIQUE, Name TEXT UNIQUE COLLATE NOCASE, SocialID TEXT UNIQUE);
        CREATE TABLE IF NOT EXISTS Devices(Code BLOB PRIMARY KEY, Uid TEXT NOT NULL, Account INTEGER REFERENCES Accounts) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS Objects(Account INTEGER NOT NULL, Category TEXT NOT NULL, Number INTEGER NOT NULL, Data BLOB NOT NULL, PRIMARY KEY(Account, Category, Number)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS Records(Account INTEGER NOT NULL, Kind TEXT NOT NULL, Id INTEGER NOT NULL, Value INTEGER NOT NULL, PRIMARY KEY(Account, Kind, Id)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS Replies(Id INTEGER PRIMARY KEY AUTOINCREMENT, Account INTEGER NOT NULL, Client INTEGER NOT NULL, Connection INTEGER NOT NULL,
            Number INTEGER NOT NULL, Time INTEGER NOT NULL, Request BLOB NOT NULL, Ack BLOB NOT NULL);
        DROP TABLE IF EXISTS Answers;
        CREATE TABLE IF NOT EXISTS Races(Id INTEGER PRIMARY KEY AUTOINCREMENT, Account INTEGER NOT NULL, Stage INTEGER NOT NULL, Trace TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS Transfers(Code BLOB PRIMARY KEY, Account INTEGER NOT NULL UNIQUE, Salt BLOB NOT NULL, Expires INTEGER NOT NULL, TakenBy BLOB) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS Mails(Id INTEGER PRIMARY KEY AUTOINCREMENT, Account INTEGER NOT NULL, Type INTEGER NOT NULL, Title TEXT NOT NULL, Message TEXT NOT NULL,
            Sent INTEGER NOT NULL, Expires INTEGER NOT NULL, Attachments TEXT NOT NULL, Received TEXT);
        CREATE TABLE IF NOT EXISTS Fields(Category TEXT NOT NULL, Name TEXT NOT NULL, PRIMARY KEY(Category, Name)) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS MailsByAccount ON Mails(Account, Sent);
        CREATE INDEX IF NOT EXISTS RepliesByAccount ON Replies(Account, Client);
        """;

    private readonly SqliteConnection _connection;
    private readonly Dictionary<string, SqliteCommand> _commands = [];

    /// <exception cref="IOException">Another program has the file open, or it is of a later version of the game.</exception>
    public StateFile(string folder)
    {
        string path = InMemory;
        if (folder != InMemory)
        {
            CreateFolder(folder);
            CreateForOwner(path = Path.Combine(folder, "players.db"));
        }

        _connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 }.ToString());
        try
        {
            _connection.Open();
            Execute("PRAGMA locking_mode = EXCLUSIVE");
            Execute("PRAGMA journal_mode = WAL");
            Execute("PRAGMA synchronous = FULL"); // an answered request survives a power cut too
            StateCheck.Pages(this);
            Prepare(path);
            StateCheck.Objects(this);
            if (path != InMemory && !IsFresh(path + CopyEnding))
                CopyTo(path + CopyEnding);
        }
        catch (InvalidDataException error)
        {
            _connection.Dispose();
            throw new DamagedStateException(path, error);
        }
        catch (SqliteException error)
        {
            _connection.Dispose();
            const int Corrupt = 11, NoDatabase = 26;
            throw error.SqliteErrorCode is Corrupt or NoDatabase ? new DamagedStateException(path, error) : new IOException($"{path} can't be used: {error.Message}", error);
        }
        catch
        {
            _connection.Dispose();
            throw;
        }
    }

    /// <summary>Runs one statement. "$0", "$1" ... stand for the values.</summary>
    public int Execute(string sql, params ReadOnlySpan<object?> values) => Command(sql, values).ExecuteNonQuery();

    public List<T> Query<T>(string sql, Func<SqliteDataReader, T> read, params ReadOnlySpan<object?> values)
    {
        using SqliteDataReader reader = Command(sql, values).ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
            rows.Add(read(reader));
        return rows;
    }

    /// <summary>The first column of the first row; null for none.</summary>
    public object? Value(string sql, params ReadOnlySpan<object?> values) =>
        Command(sql, values).ExecuteScalar() is { } found and not DBNull ? found : null;

    /// <summary>What is written until <see cref="Commit"/> is there as a whole or not at all.</summary>
    public void Begin() => Execute("BEGIN");

    public void Commit() => Execute("COMMIT");

    /// <summary>Does nothing when the failure has already ended the transaction.</summary>
    public void Rollback()
    {
        if (SQLitePCL.raw.sqlite3_get_autocommit(_connection.Handle) == 0)
            Execute("ROLLBACK");
    }

    public void Dispose()
    {
        foreach (SqliteCommand command in _commands.Values)
            command.Dispose();
        _connection.Dispose();
    }

    private static void CreateFolder(string folder)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder); // a user's own folders are closed to others there
        else
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    private static void CreateForOwner(string path)
    {
        if (OperatingSystem.IsWindows())
            return;
        const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        if (File.Exists(path))
            File.SetUnixFileMode(path, OwnerOnly);
        else
            new FileStream(path, new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, UnixCreateMode = OwnerOnly }).Dispose();
    }

    private void Prepare(string path)
    {
        long version = (long)Value("PRAGMA user_version")!;
        if (version > Version)
            throw Later(path);
        if (version is > 0 and < Version)
            CopyTo($"{path}.version-{version}");
        Begin(); // tables are only ever added, so that each start can make those that are missing
        foreach (string table in Tables.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            Execute(table);
        if (!StateCheck.KnowsFields(this))
            throw Later(path);
        if (version == 1)
            FirstVersion.Convert(this);
        Execute($"PRAGMA user_version = {Version}");
        Commit();
    }

    private static IOException Later(string path) => new($"{path} was written by a later version of the game");

    private static bool IsFresh(string copy) => File.Exists(copy) && (DateTime.UtcNow - File.GetLastWriteTimeUtc(copy)).Duration() < _copyAge;

    /// <summary>Replaces what is there, once the new copy is whole.</summary>
    private void CopyTo(string path)
    {
        string part = path + ".part";
        File.Delete(part);
        CreateForOwner(part);
        Execute("VACUUM INTO $0", part);
        File.Move(part, path, overwrite: true);
    }

    private SqliteCommand Command(string sql, ReadOnlySpan<object?> values)
    {
        if (!_commands.TryGetValue(sql, out SqliteCommand? command))
        {
            command = _connection.CreateCommand();
            command.CommandText = sql;
            for (int i = 0; i < values.Length; i++)
                command.Parameters.Add(new SqliteParameter { ParameterName = $"${i}" });
            _commands.Add(sql, command);
        }

        for (int i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i] ?? DBNull.Value;
        return command;
    }
}
