using Zentor.Design;
using Zentor.Server.Lobby;
using Zentor.Server.Lobby.Accounts;
using Zentor.Server.Login;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server;

/// <summary>
/// The login and the lobby server of this machine, in whatever program starts them. Clients speak to them over sockets, as
/// to any others.
/// </summary>
public sealed class LocalServers : IAsyncDisposable
{
    private readonly StateFile _file;
    private readonly LoginServer _login;
    private readonly LobbyServer _lobby;
    private readonly LobbyAddress _announced = new();

    private LocalServers(ServerSettings settings)
    {
        _file = new StateFile(settings.Folder);
        var clock = new GameClock(settings.Clock, settings.Design);
        var gate = new Gate(_file);
        var players = new Players(_file);
        var devices = new Devices(_file);
        var sessions = new Sessions();
        var requests = new PlayerRequests(gate, players, sessions, new Settlement(settings.Design, clock), clock);
        object[] services =
        [
            settings, settings.Design, clock, gate, _file, players, devices, sessions, requests, _announced,
            new Transfers(_file, devices, clock), new NewAccount(players, settings.Design, settings, clock),
        ];
        _lobby = new LobbyServer(settings.LobbyPort, gate, sessions, requests, services);
        _announced.Address = _lobby.Address;
        _login = new LoginServer(settings.LoginPort, clock, services);
    }

    /// <summary>"tcp://127.0.0.1:9000": all that a client needs to know.</summary>
    public string LoginAddress => _login.Address;

    public string LobbyAddress => _lobby.Address;

    /// <summary>Where the login server sends clients: to the lobby, unless something stands in between.</summary>
    public string AnnouncedLobby
    {
        get => _announced.Address;
        set => _announced.Address = value;
    }

    /// <exception cref="IOException">The folder can't be used, for instance because another game has it open.</exception>
    public static LocalServers Start(ServerSettings settings) => new(settings);

    public static LocalServers Start(string folder, AllDataSheet design) => Start(new ServerSettings { Folder = folder, Design = design });

    /// <summary>Ends all connections, then closes the file.</summary>
    public async ValueTask DisposeAsync()
    {
        await _login.DisposeAsync();
        await _lobby.DisposeAsync();
        _file.Dispose();
    }
}
