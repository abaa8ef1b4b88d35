using Microsoft.Data.Sqlite;
using Zentor.Networking;
using Zentor.Server.Login;
using Zentor.Server.State;

namespace Zentor.Server;

/// <summary>
/// Finds accounts in the file for a player whose sign-in is lost. Only for the program that runs the servers, whose user owns the
/// file. No request may lead here, or any program that reaches the port could take an account.
/// </summary>
public sealed class Recovery(StateFile file, Devices devices, Players players, Gate gate)
{
    /// <summary>State of a device code.</summary>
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

    /// <summary>Checks a device code. If the device's name was lost, the present one is stored for it.</summary>
    /// <param name="account">The account that the device last played, as its preferences say; 0 for none.</param>
    public Standing Find(string code, string uid, long account) => gate.Change(() =>
    {
        byte[] hash = Secrets.Hash(code);
        if (file.Value("SELECT 1 FROM Devices WHERE Code = $0", hash) is null)
            return file.Value("SELECT 1 FROM Moved WHERE Code = $0", hash) is null ? Standing.Unknown : Standing.Moved;
        file.Execute("UPDATE Devices SET Uid = $1 WHERE Code = $0 AND Uid <> $1", hash, uid);
        // Restore a lost link from the code to the account, unless another device plays the account: then it was moved there.
        file.Execute("UPDATE Devices SET Account = $1 WHERE Code = $0 AND Account IS NULL AND $1 IN (SELECT Id FROM Accounts) AND NOT EXISTS(SELECT 1 FROM Devices WHERE Account = $1)", hash, account);
        return Standing.Good;
    });

    /// <summary>
    /// The accounts that this device has played, the last one first. If the file knows none by the device's name, all accounts
    /// that weren't moved away from it.
    /// </summary>
    public IReadOnlyList<SavedGame> GamesOf(string uid) => gate.Alone(() =>
    {
        List<long> own = file.Query("SELECT DISTINCT Account FROM Devices WHERE Uid = $0 AND Account IS NOT NULL",
            row => row.GetInt64(0), uid);
        if (own.Count == 0)
            own = file.Query("SELECT Id FROM Accounts WHERE Id NOT IN (SELECT Account FROM Moved WHERE Uid = $0)",
                row => row.GetInt64(0), uid);
        return (IReadOnlyList<SavedGame>)[.. own.Select(id => players.Find(id)?.Account)
            .OfType<Account>().OrderByDescending(account => (uint)account.LastLoginDate) // from 2038 on it's below 0
            .Select(account => new SavedGame(account.ID.ID, account.PlayerName ?? "", account.Level))];
    });

    /// <summary>
    /// Whether the servers with this folder may have made the code. Also true
    /// when the file can't be read, for instance while they run.
    /// </summary>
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
