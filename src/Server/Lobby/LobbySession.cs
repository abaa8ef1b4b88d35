using Zentor.Networking;

namespace Zentor.Server.Lobby;

/// <summary>One connection to the lobby and who has logged in on it.</summary>
public sealed class LobbySession(ServerConnection connection)
{
    /// <summary>0 until the login.</summary>
    public long Account { get; set; }

    /// <summary>When that was, by the servers' clock.</summary>
    public long LoggedIn { get; set; }

    /// <summary>When its latest change was answered, new or once more.</summary>
    public long? Answered { get; set; }

    /// <summary>Random, so that it also differs from those before a restart.</summary>
    public long Id { get; } = Random.Shared.NextInt64();

    /// <summary>Ends the connection from outside.</summary>
    public void Close() => connection.Dispose();
}
