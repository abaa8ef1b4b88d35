using System.Net;
using Zentor.Design;
using Zentor.Server.Content;
using Zentor.Server.Lobby;
using Zentor.Server.Login;
using Zentor.Server.State;

namespace Zentor.Server;

/// <summary>
/// The login, lobby and content server, in the program that starts them. Clients
/// connect to them over sockets, as to servers elsewhere.
/// </summary>
public sealed class LocalServers : IAsyncDisposable
{
    private readonly StateFile _file;
    private readonly LoginServer? _login;
    private readonly LobbyServer _lobby;
    private readonly LobbyAddress _announced = new();
    private readonly ContentServer? _content;

    private LocalServers(StateFile file, ServerSettings settings)
    {
        _file = file;
        var clock = new GameClock(settings.Clock, settings.Design, settings.Built);
        Random random = settings.Seed is { } seed ? new Random(seed) : new Random();
        var services = new Services(settings, settings.Design, clock, file, _announced, random);
        Mails = services.Get<PostOffice>();
        Patron = services.Get<Patron>();
        Recovery = services.Get<Recovery>();
        _lobby = new LobbyServer(new IPEndPoint(settings.Address, settings.LobbyPort), services);
        _announced.Address = _lobby.Address;
        try
        {
            _login = new LoginServer(new IPEndPoint(settings.Address, settings.LoginPort), clock, services);
            _content = settings.Manifest is { } manifest
                ? new ContentServer(
                    manifest, settings.Assets, new IPEndPoint(settings.Address, settings.ContentPort), () => settings.Design)
                : null;
        }
        catch
        {
            Task.Run(CloseConnections).Wait(); // otherwise the lobby would go on serving players whose file is closed
            throw;
        }
    }

    /// <summary>"tcp://127.0.0.1:9000": all that a client needs to know.</summary>
    public string LoginAddress => _login!.Address;

    public string LobbyAddress => _lobby.Address;

    /// <summary>Sends letters to players.</summary>
    public PostOffice Mails { get; }

    /// <summary>Gifts to players.</summary>
    public Patron Patron { get; }

    /// <summary>Finds saved games for a player who has lost the sign-in.</summary>
    public Recovery Recovery { get; }

    /// <summary>"http://127.0.0.1:9000"; empty without content to offer.</summary>
    public string ContentAddress => _content?.Address ?? "";

    /// <summary>The lobby's address as the login server tells it. Tests set that of a proxy.</summary>
    public string AnnouncedLobby
    {
        get => _announced.Address;
        set => _announced.Address = value;
    }

    /// <exception cref="IOException">The folder or the content's port can't be used, for instance because another game has it.</exception>
    public static LocalServers Start(ServerSettings settings)
    {
        var file = new StateFile(settings.Folder, settings.Clock);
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
        await CloseConnections();
        _file.Dispose();
    }

    private async Task CloseConnections()
    {
        _content?.Dispose();
        if (_login != null)
            await _login.DisposeAsync();
        await _lobby.DisposeAsync();
    }
}
