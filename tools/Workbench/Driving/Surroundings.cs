using Zentor.Play;

namespace Zentor.Workbench.Driving;

/// <summary>The servers for a driven game, their clock, and the proxy in front of them.</summary>
public sealed class Surroundings(TimeSpan ahead = default) : IDisposable
{
    private Session? _session;

    public PassingClock Clock { get; } = new(ahead);

    /// <summary>Null while the servers aren't up, and when they are elsewhere; here and below.</summary>
    public Server.LocalServers? Servers => _session?.Players;

    internal FaultyLine? Line { get; private set; }

    public Session Start(SessionSettings settings) => _session = new Session(settings with
    {
        Clock = Clock,
        LobbyProxy = lobby => (Line = new FaultyLine(lobby)).Address,
    });

    public void Dispose() => Line?.Dispose();
}
