using Microsoft.Data.Sqlite;
using Zentor.Core;

namespace Zentor.Server.State;

/// <summary>
/// The SQLite file with all players. Only its owner may read it, and only one program may open it at a time: the players in
/// memory would otherwise differ from the file.
/// </summary>
public sealed class StateFile : IDisposable
{
    /// <summary>Name for a store in memory, without a file.</summary>
    public const string InMemory = ":memory:";

    internal const string Name = "players.db";

    internal const int LatestVersion = 2;

    private static readonly TimeSpan _copyAge = TimeSpan.FromHours(20);

    private const string Tables = """
        CREATE TABLE IF NOT EXISTS Accounts(
            Id INTEGER PRIMARY KEY AUTOINCREMENT, ShowID TEXT NOT NULL UNIQUE, Name TEXT UNIQUE COLLATE NOCASE, SocialID TEXT UNIQUE);
        CREATE TABLE IF NOT EXISTS Devices(
            Code BLOB PRIMARY KEY, Uid TEXT NOT NULL, Account INTEGER REFERENCES Accounts) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS Objects(
            Account INTEGER NOT NULL, Category TEXT NOT NULL, Number INTEGER NOT NULL, Data BLOB NOT NULL,
            PRIMARY KEY(Account, Category, Number)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS Records(
            Account INTEGER NOT NULL, Kind TEXT NOT NULL, Id INTEGER NOT NULL, Value INTEGER NOT NULL,
            PRIMARY KEY(Account, Kind, Id)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS Replies(
            Id INTEGER PRIMARY KEY AUTOINCREMENT, Account INTEGER NOT NULL, Client INTEGER NOT NULL, Connection INTEGER NOT NULL,
            Number INTEGER NOT NULL, Time INTEGER NOT NULL, Request BLOB NOT NULL, Ack BLOB NOT NULL);
        DROP TABLE IF EXISTS Answers;
        CREATE TABLE IF NOT EXISTS Races(
            Id INTEGER PRIMARY KEY AUTOINCREMENT, Account INTEGER NOT NULL, Stage INTEGER NOT NULL, Trace TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS Transfers(
            Code BLOB PRIMARY KEY, Account INTEGER NOT NULL UNIQUE, Salt BLOB NOT NULL, Expires INTEGER NOT NULL,
            TakenBy BLOB) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS Mails(
            Id INTEGER PRIMARY KEY AUTOINCREMENT, Account INTEGER NOT NULL, Type INTEGER NOT NULL,
            Title TEXT NOT NULL, Message TEXT NOT NULL, Sent INTEGER NOT NULL, Expires INTEGER NOT NULL,
            Attachments TEXT NOT NULL, Received TEXT);
        CREATE TABLE IF NOT EXISTS Moved(
            Code BLOB PRIMARY KEY, Uid TEXT NOT NULL, Account INTEGER NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS Fields(
            Category TEXT NOT NULL, Name TEXT NOT NULL, PRIMARY KEY(Category, Name)) WITHOUT ROWID;
        CREATE INDEX IF NOT EXISTS DevicesByAccount ON Devices(Account);
        CREATE INDEX IF NOT EXISTS MailsByAccount ON Mails(Account, Sent);
        CREATE INDEX IF NOT EXISTS RepliesByAccount ON Replies(Account, Client);
        CREATE INDEX IF NOT EXISTS RacesByStage ON Races(Stage, Account);
        """;

    private readonly Dictionary<string, SqliteCommand> _commands = [];
    private readonly FileStream? _lock;
    private readonly TimeProvider _time = TimeProvider.System;
    private SqliteConnection _connection = null!;
    private bool _isReady;
    private int _changes;
    private DateTimeOffset _copied;

    /// <exception cref="DamagedStateException">The file can't be read, or its players are gone.</exception>
    /// <exception cref="LaterStateException">The file is of a later version of the game.</exception>
    /// <exception cref="IOException">Another program has it open, or the folder can't be used.</exception>
    public StateFile(string folder, TimeProvider? time = null)
    {
        _time = time ?? _time;
        if (folder == InMemory)
        {
            FilePath = InMemory;
            _connection = Connect(InMemory, SqliteOpenMode.ReadWriteCreate);
            Prepare();
            return;
        }

        FilePath = Path.Combine(folder, Name);
        StateFolder.CreateFolder(folder);
        _lock = StateFolder.TryLock(FilePath) ?? throw new IOException($"{FilePath} can't be used: another program has it open");
        try
        {
            try
            {
                Open();
            }
            catch (Exception error) when (StateCheck.IsDamage(error))
            {
                Close();
                if (!Salvage.Try(FilePath, StateFolder.FreeNameAside(FilePath)))
                    throw;
                Open();
            }
        }
        catch (Exception error)
        {
            Close();
            try
            {
                if (StateCheck.IsDamage(error) || StateCheck.IsDiskError(error))
                    throw new DamagedStateException(FilePath, error);
                if (error is SqliteException)
                    throw new IOException($"{FilePath} can't be used: {error.Message}", error);
                throw;
            }
            finally
            {
                _lock.Dispose();
            }
        }
    }

    /// <summary>To look at a file that may be damaged, without a change to it.</summary>
    internal StateFile(string path, SqliteOpenMode mode)
    {
        FilePath = path;
        _connection = Connect(path, mode);
    }

    public string FilePath { get; }

    internal long Version => (long)Value("PRAGMA user_version")!;

    internal bool HasPlayers =>
        Value("SELECT 1 FROM sqlite_schema WHERE name = 'Objects'") is not null && Value("SELECT 1 FROM Objects") is not null;

    /// <summary>Whether there is a file with players that this program can go on with.</summary>
    /// <exception cref="LaterStateException">The file is of a later version of the game.</exception>
    internal static bool IsWhole(string path) => Judge(path, file =>
    {
        StateCheck.Run(file);
        return file.HasPlayers;
    });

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

    /// <summary>The first column of the first row; null for no row.</summary>
    public object? Value(string sql, params ReadOnlySpan<object?> values) =>
        Command(sql, values).ExecuteScalar() is { } found and not DBNull ? found : null;

    /// <summary>Begins a transaction: until <see cref="Commit"/> all changes are written or none.</summary>
    public void Begin()
    {
        Execute("BEGIN");
        _changes = SQLitePCL.raw.sqlite3_total_changes(_connection.Handle);
    }

    public void Commit() => Commit(SQLitePCL.raw.sqlite3_total_changes(_connection.Handle) != _changes);

    /// <summary>Makes a new copy if the last one is a day old: servers may run for weeks.</summary>
    public void RenewCopy()
    {
        if (_isReady && (_time.GetUtcNow() - _copied).Duration() > _copyAge)
            KeepCopy(TimeSpan.Zero, StateCheck.Run);
    }

    /// <summary>Does nothing if the error has already ended the transaction.</summary>
    public void Rollback()
    {
        if (SQLitePCL.raw.sqlite3_get_autocommit(_connection.Handle) == 0)
            Execute("ROLLBACK");
    }

    /// <summary>After the first evening there is no copy yet. It is made now, while the file is known to be good.</summary>
    public void Dispose()
    {
        if (_isReady)
            KeepCopy(TimeSpan.MaxValue, StateCheck.Run);
        _isReady = false;
        Close();
        _lock?.Dispose();
    }

    private void Open()
    {
        FindLoss();
        StateFolder.CreateForOwner(FilePath);
        _connection = Connect(FilePath, SqliteOpenMode.ReadWriteCreate);
        Execute("PRAGMA locking_mode = EXCLUSIVE"); // also against programs that don't know the lock
        // A new file, or a copy in its place. Interrupted, the next step would leave a journal that spoils whatever is copied here.
        if (Value("PRAGMA journal_mode") is "delete")
        {
            Execute("PRAGMA journal_mode = MEMORY");
            SetNumber(ChangesCheck.NewNumber()); // files of earlier versions have 0: the first changes to a new one mustn't fit them
        }

        Execute("PRAGMA journal_mode = WAL");
        Execute("PRAGMA synchronous = FULL"); // an answered request survives a power cut too
        StateCheck.Run(this);
        if (!HasPlayers && HoldsPlayers(FilePath + StateFolder.CopyEnding, ifDamaged: true))
            throw new InvalidDataException("it has no players, but its copy has");
        Prepare();
        StateCheck.MendIndexes(this);
        KeepCopy(_copyAge);
        BeginNumbers();
        _isReady = true;
    }

    /// <summary>Without this, a backup that was made before this start would pass for the file.</summary>
    private void BeginNumbers()
    {
        try
        {
            if (!TryEmptyLog())
                return;
            CountOn(); // as long as the file has the old number, the changes must follow it
            SetNumber(ChangesCheck.NewNumber());
            TryEmptyLog();
        }
        catch (SqliteException error)
        {
            Log.Error($"{FilePath} keeps its number: {error.Message}"); // the disk may be full
        }
    }

    private bool TryEmptyLog() => Value("PRAGMA wal_checkpoint(TRUNCATE)") is 0L;

    private void Commit(bool hasChanges)
    {
        if (hasChanges)
            CountOn();
        Execute("COMMIT");
    }

    /// <summary>See <see cref="ChangesCheck"/>.</summary>
    private void CountOn() => SetNumber((long)Value("PRAGMA application_id")! + 1);

    private void SetNumber(long number)
    {
        using SqliteCommand command = _connection.CreateCommand();
        command.CommandText = $"PRAGMA application_id = {number}";
        command.ExecuteNonQuery();
    }

    private void Close()
    {
        foreach (SqliteCommand command in _commands.Values)
            command.Dispose();
        _commands.Clear();
        _connection?.Dispose();
    }

    private static SqliteConnection Connect(string path, SqliteOpenMode mode)
    {
        if (mode != SqliteOpenMode.ReadOnly)
            ChangesCheck.PutStrangersAside(path);
        var connection = new SqliteConnection(
            new SqliteConnectionStringBuilder { DataSource = path, Mode = mode, Pooling = false, DefaultTimeout = 1 }.ToString());
        try
        {
            connection.Open();
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <summary>
    /// Throws if a missing or empty file had players: then the changes or the
    /// copy are still beside it. Otherwise this is the first start.
    /// </summary>
    private void FindLoss()
    {
        if (new FileInfo(FilePath) is { Exists: true, Length: > 0 })
            return;
        if (new FileInfo(FilePath + StateFolder.Changes) is { Exists: true, Length: > 0 })
            throw new InvalidDataException("it is gone, but not what was to be written into it");
        if (HoldsPlayers(FilePath + StateFolder.CopyEnding, ifDamaged: true))
            throw new InvalidDataException("it is gone, but not its copy");
    }

    private static bool HoldsPlayers(string path, bool ifDamaged) => Judge(path, file => file.HasPlayers, ifDamaged);

    private static bool Judge(string path, Func<StateFile, bool> question, bool ifDamaged = false)
    {
        if (!File.Exists(path))
            return false;
        try
        {
            using var file = new StateFile(path,
                path.EndsWith(StateFolder.CopyEnding, StringComparison.Ordinal) ? SqliteOpenMode.ReadOnly : SqliteOpenMode.ReadWrite);
            return question(file);
        }
        catch (Exception error) when (StateCheck.IsDamage(error) || StateCheck.IsDiskError(error))
        {
            return ifDamaged;
        }
    }

    internal void Prepare()
    {
        long version = Version;
        if (version is > 0 and < LatestVersion)
            CopyTo($"{FilePath}.version-{version}");
        Begin(); // creates missing tables; tables are only ever added
        foreach (string table in Tables.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            Execute(table);
        if (!StateCheck.FieldsIn(this).SetEquals(StateCheck.Fields))
        {
            Execute("DELETE FROM Fields"); // earlier versions read this list to see whether they would lose data
            foreach ((string category, string name) in StateCheck.Fields)
                Execute("INSERT INTO Fields VALUES($0, $1)", category, name);
        }

        // A damaged number: without it the device finds its account again.
        Execute("UPDATE Devices SET Account = NULL WHERE Account NOT IN (SELECT Id FROM Accounts)");
        if (version == 1)
            FirstVersion.Convert(this);
        Execute($"PRAGMA user_version = {LatestVersion}");
        Commit(hasChanges: true);
    }

    /// <summary>
    /// Makes a copy, unless there is a recent one. A file without players isn't copied, since the present copy may have some.
    /// Errors are only logged: the disk may be full, and the game can go on.
    /// </summary>
    private void KeepCopy(TimeSpan age, Action<StateFile>? check = null)
    {
        string copy = FilePath + StateFolder.CopyEnding;
        _copied = _time.GetUtcNow();
        try
        {
            if (!HasPlayers)
                return;
            TimeSpan old = (DateTime.UtcNow - File.GetLastWriteTimeUtc(copy)).Duration();
            if (old < age && HoldsPlayers(copy, ifDamaged: false))
            {
                _copied -= old;
                return;
            }

            string full = Path.GetFullPath(FilePath);
            // Windows' network shares are no drives: DriveInfo refuses them.
            if (!full.StartsWith(@"\\", StringComparison.Ordinal) && new DriveInfo(full).AvailableFreeSpace < new FileInfo(full).Length * 4)
                throw new IOException("it would take the room that the next changes need");
            check?.Invoke(this);
            CopyTo(copy);
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Error($"There is no new copy of {FilePath}: {error.Message}");
        }
    }

    /// <summary>Writes a new copy and replaces the old one once it is complete on the disk.</summary>
    private void CopyTo(string path)
    {
        string part = path + ".part";
        File.Delete(part);
        try
        {
            StateFolder.CreateForOwner(part);
            Execute("VACUUM INTO $0", part);
            ChangesCheck.Separate(part);
            StateFolder.Replace(path, part);
        }
        finally
        {
            File.Delete(part); // half a copy only takes room
        }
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
