using Zentor.Server.State;

namespace Zentor.Server.Login;

/// <summary>Which devices there are and which account each one plays.</summary>
public sealed class Devices(StateFile file)
{
    /// <summary>Registers a device and returns its code, the only time that it is seen.</summary>
    public string Register(string uid)
    {
        string code = Secrets.NewDeviceCode();
        file.Execute("INSERT INTO Devices(Code, Uid) VALUES($0, $1)", Secrets.Hash(code), uid);
        return code;
    }

    public bool Knows(string code, string uid) =>
        file.Value("SELECT 1 FROM Devices WHERE Code = $0 AND Uid = $1", Secrets.Hash(code), uid) is not null;

    /// <summary>The device's account; 0 for none.</summary>
    public long AccountOf(string code) => file.Value("SELECT Account FROM Devices WHERE Code = $0", Secrets.Hash(code)) as long? ?? 0;

    public void Bind(string code, long account) =>
        file.Execute("UPDATE Devices SET Account = $1 WHERE Code = $0", Secrets.Hash(code), account);

    /// <summary>Gives the account to one device and takes it from all others.</summary>
    public void Move(long account, byte[] toDevice)
    {
        // So that the old code is known to be moved, not lost.
        file.Execute("REPLACE INTO Moved SELECT Code, Uid, Account FROM Devices WHERE Account = $0 AND Code <> $1", account, toDevice);
        file.Execute("DELETE FROM Devices WHERE Account = $0 AND Code <> $1", account, toDevice);
        file.Execute("UPDATE Devices SET Account = $0 WHERE Code = $1", account, toDevice);
    }
}
