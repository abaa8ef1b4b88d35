using Zentor.Networking;

namespace Zentor.Server.Lobby;

/// <summary>One connection to the lobby and who has logged in on it.</summary>
public sealed class LobbySession(ServerConnection connection)
{
    /// <summary>0 until the login.</summary>
    public long Account { get; set; }

    /// <summary>The code that the device logged in with. Only kept in memory.</summary>
    public string DeviceCode { get; set; } = "";

    /// <summary>Ends the connection from outside.</summary>
    public void Close() => connection.Dispose();
}
