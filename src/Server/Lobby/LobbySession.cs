using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>One connection to the lobby and the account that has logged in on it.</summary>
public sealed class LobbySession(ServerConnection connection)
{
    /// <summary>0 until the login.</summary>
    public long Account { get; set; }

    /// <summary>A random number that the client program chose at its start; 0 for a client that doesn't count its answers.</summary>
    public long Client { get; set; }

    /// <summary>Identifies the present request's connection, and the number that its answer will have.</summary>
    internal Line Line => new(Account, Client, Id, connection.Answers + 1);

    /// <summary>When that was, by the servers' clock.</summary>
    public long LoggedIn { get; set; }

    /// <summary>When its latest change was answered, new or once more.</summary>
    public long? Answered { get; set; }

    /// <summary>Random, so that it differs from sessions before a restart, too.</summary>
    public long Id { get; } = Random.Shared.NextInt64();

    /// <summary>Ends the connection from outside.</summary>
    public void Close() => connection.Dispose();
}
