using Microsoft.Data.Sqlite;
using Zentor.Networking;
using Zentor.Server.Login;
using Zentor.Server.State;

namespace Zentor.Server;

/// <summary>
/// Leads a player whose sign-in is lost back to the accounts in the file. Only for the program that runs the servers: whoever holds the
/// file may have what is in it. No request asks this, or any program that reaches the port would get in.
/// </summary>
public sealed class Recovery(StateFile file, Devices devices, Players players, Gate gate)
{
    /// <summary>What is known about a device code.</summary>
    public enum Standing
    {
        /// <summary>It opens an account, or will when its device first logs in.</summary>
        Good,

        /// <summary>Its account has been moved to another device.</summary>
        Moved,

        /// <summary>These servers never gave it out, or have forgotten it.</summary>
        Unknown,
    }

    public sealed record SavedGame(long Account, string Name, int Level);

    /// <summary>Whoever has the code is its device, even if that has lost its name: it gets the present one.</summary>
    /// <param name="account">The one that the device has played, as far as it knows; 0 for none.</param>
    public Standing Find(string code, string uid, long account) => gate.Change(() =>
    {
        byte[] hash = Secrets.Hash(code);
        if (file.Value("SELECT 1 FROM Devices WHERE Code = $0", hash) is null)
            return file.Value("SELECT 1 FROM Moved WHERE Code = $0", hash) is null ? Standing.Unknown : Standing.Moved;
        file.Execute("UPDATE Devices SET Uid = $1 WHERE Code = $0 AND Uid <> $1", hash, uid);
        // The way from the code to the account may be lost while both are there. One that another device plays has been moved.
        file.Execute("UPDATE Devices SET Account = $1 WHERE Code = $0 AND Account IS NULL AND $1 IN (SELECT Id FROM Accounts) AND NOT EXISTS(SELECT 1 FROM Devices WHERE Account = $1)", hash, account);
        return Standing.Good;
    });

    /// <summary>The accounts that this device has played, the last one first. When none is left that knows its name: all that weren't moved away from it.</summary>
    public IReadOnlyList<SavedGame> GamesOf(string uid) => gate.Alone(() =>
    {
        List<long> own = file.Query("SELECT DISTINCT Account FROM Devices WHERE Uid = $0 AND Account IS NOT NULL", row => row.GetInt64(0), uid);
        if (own.Count == 0)
            own = file.Query("SELECT Id FROM Accounts WHERE Id NOT IN (SELECT Account FROM Moved WHERE Uid = $0)", row => row.GetInt64(0), uid);
        return (IReadOnlyList<SavedGame>)[.. own.Select(id => players.Find(id)?.Account).OfType<Account>().OrderByDescending(account => account.LastLoginDate)
            .Select(account => new SavedGame(account.ID.ID, account.PlayerName ?? "", account.Level))];
    });

    /// <summary>Whether the servers that play in a folder gave out a code. True also when nobody can tell, for instance while they run.</summary>
    public static bool MayKnow(string folder, string code)
    {
        string path = Path.Combine(folder, StateFile.Name);
        if (!File.Exists(path))
            return File.Exists(path + StateFolder.CopyEnding);
        using FileStream? ours = StateFolder.TryLock(path);
        if (ours == null)
            return true;
        try
        {
            using var file = new StateFile(path, SqliteOpenMode.ReadWrite);
            return file.Value("SELECT 1 FROM Devices WHERE Code = $0", Secrets.Hash(code)) is not null;
        }
        catch (SqliteException)
        {
            return true;
        }
    }

    /// <returns>A new code for this device, which opens the account.</returns>
    public string Open(long account, string uid) => gate.Change(() =>
    {
        string code = devices.Register(uid);
        devices.Bind(code, account);
        return code;
    });
}
