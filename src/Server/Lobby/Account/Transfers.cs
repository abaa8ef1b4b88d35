using System.Security.Cryptography;
using Zentor.Server.Login;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Accounts on their way to another device.</summary>
public sealed class Transfers(StateFile file, Devices devices, GameClock clock)
{
    /// <summary>Enough to type the code into another device. The account can't be played meanwhile.</summary>
    public const int LifeSeconds = 300;

    public sealed record Pending(byte[] Hash, byte[] Salt, int SecondsLeft)
    {
        /// <summary>The transfer's code for the device that asked for it; empty for other devices.</summary>
        public string CodeFor(string deviceCode)
        {
            string code = Secrets.TransferCode(deviceCode, Salt);
            return CryptographicOperations.FixedTimeEquals(Secrets.Hash(code), Hash) ? code : "";
        }
    }

    /// <summary>
    /// The running transfer of an account. One that ends later than a new one
    /// would was begun while the clock was ahead, and counts as over.
    /// </summary>
    public Pending? PendingOf(long account) =>
        file.Query("SELECT Code, Salt, Expires FROM Transfers WHERE Account = $0 AND Expires > $1 AND Expires <= $2 AND TakenBy IS NULL",
            row => new Pending(row.GetFieldValue<byte[]>(0), row.GetFieldValue<byte[]>(1), (int)(row.GetInt64(2) - clock.Now)),
            account, clock.Now, clock.Now + LifeSeconds).SingleOrDefault();

    /// <summary>Begins a transfer and returns its code, or that of the running one.</summary>
    public string Begin(long account, string deviceCode)
    {
        if (PendingOf(account)?.CodeFor(deviceCode) is { Length: > 0 } running)
            return running;
        byte[] salt = RandomNumberGenerator.GetBytes(16);
        string code = Secrets.TransferCode(deviceCode, salt);
        file.Execute("REPLACE INTO Transfers(Code, Account, Salt, Expires) VALUES($0, $1, $2, $3)",
            Secrets.Hash(code), account, salt, clock.Now + LifeSeconds);
        return code;
    }

    /// <summary>
    /// Gives the account to a device; 0 for a code that is wrong, late or used. The device that used it may ask again: its
    /// first answer may have been lost.
    /// </summary>
    /// <param name="code">As people type it: small letters count, too, and blanks or dashes between groups don't.</param>
    public long Take(string code, string deviceCode)
    {
        string plain = string.Concat(code.Where(char.IsLetterOrDigit)).ToUpperInvariant();
        byte[] hash = Secrets.Hash(plain), device = Secrets.Hash(deviceCode);
        if (file.Value(
            "SELECT Account FROM Transfers WHERE Code = $0 AND Expires > $1 AND Expires <= $2 AND (TakenBy IS NULL OR TakenBy = $3)",
            hash, clock.Now, clock.Now + LifeSeconds, device) is not long account)
        {
            return 0;
        }

        file.Execute("UPDATE Transfers SET TakenBy = $1 WHERE Code = $0", hash, device);
        devices.Move(account, device);
        return account;
    }
}
