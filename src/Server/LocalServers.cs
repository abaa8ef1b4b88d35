using Zentor.Design;
using Zentor.Server.Content;
using Zentor.Server.Lobby;
using Zentor.Server.Lobby.Accounts;
using Zentor.Server.Login;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server;

/// <summary>
/// The login, lobby and content server of this machine, in whatever program starts them. Clients speak to them over sockets, as
/// to any others.
/// </summary>
public sealed class LocalServers : IAsyncDisposable
{
    private readonly StateFile _file;
    private readonly LoginServer _login;
    private readonly LobbyServer _lobby;
    private readonly LobbyAddress _announced = new();
    private readonly ContentServer? _content;

    private LocalServers(StateFile file, ServerSettings settings)
    {
        _file = file;
        var clock = new GameClock(settings.Clock, settings.Design);
        var gate = new Gate(_file);
        var players = new Players(_file);
        var devices = new Devices(_file);
        var sessions = new Sessions();
        AllDataSheet design = settings.Design;
        var conditions = new Conditions(design);
        var deeds = new Deeds(design, conditions);
        var items = new Items(design, deeds);
        var levels = new Levels(design, items);
        var names = new Names(_file, design);
        var fleets = new Fleets();
        var mails = new Mailbox(_file, design, clock);
        var answers = new Answers(_file, clock);
        var requests = new PlayerRequests(gate, players, sessions, new Settlement(design, deeds, clock), answers, clock);
        Mails = new PostOffice(mails, gate);
        object[] services =
        [
            settings, design, clock, gate, _file, players, devices, sessions, answers, requests, _announced,
            conditions, deeds, items, levels, names, fleets, mails, new Trades(design, items), new Transfers(_file, devices, clock),
            new NewAccount(players, names, items, levels, deeds, fleets, conditions, mails, design, settings, clock),
        ];
        _lobby = new LobbyServer(settings.LobbyPort, gate, sessions, answers, requests, services);
        _announced.Address = _lobby.Address;
        _login = new LoginServer(settings.LoginPort, clock, services);
        _content = settings.Manifest is { } manifest ? new ContentServer(manifest, settings.Assets, settings.ContentPort) : null;
    }

    /// <summary>"tcp://127.0.0.1:9000": all that a client needs to know.</summary>
    public string LoginAddress => _login.Address;

    public string LobbyAddress => _lobby.Address;

    /// <summary>For whoever runs the servers: letters to players.</summary>
    public PostOffice Mails { get; }

    /// <summary>"http://127.0.0.1:9000"; empty without content to offer.</summary>
    public string ContentAddress => _content?.Address ?? "";

    /// <summary>Where the login server sends clients: to the lobby, unless something stands in between.</summary>
    public string AnnouncedLobby
    {
        get => _announced.Address;
        set => _announced.Address = value;
    }

    /// <exception cref="IOException">The folder can't be used, for instance because another game has it open.</exception>
    public static LocalServers Start(ServerSettings settings)
    {
        var file = new StateFile(settings.Folder);
        try
        {
            return new LocalServers(file, settings);
        }
        catch
        {
            file.Dispose();
            throw;
        }
    }

    public static LocalServers Start(string folder, AllDataSheet design) => Start(new ServerSettings { Folder = folder, Design = design });

    /// <summary>Ends all connections, then closes the file.</summary>
    public async ValueTask DisposeAsync()
    {
        _content?.Dispose();
        await _login.DisposeAsync();
        await _lobby.DisposeAsync();
        _file.Dispose();
    }
}
