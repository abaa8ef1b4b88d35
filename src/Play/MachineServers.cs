using Quorvane.AssetBundles.Protobuf;
using Zentor.Core;
using Zentor.Design;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Services;
using Zentor.Game.Ui;
using Zentor.Server;
using Zentor.Server.Content;
using Zentor.Server.State;

namespace Zentor.Play;

/// <summary>
/// Starts the servers for which the settings name no address, while the game loads, and tells the client their addresses.
/// </summary>
internal sealed class MachineServers : IDisposable
{
    /// <summary>As many saved games as the notice has room for.</summary>
    private const int MostChoices = 8;

    private const long Again = 810011014, UseCopy = 810011015, BeginAnew = 810011016;

    private readonly string _folder = Path.Combine(Device.DataFolder, "servers");
    private readonly string _package = Device.PackageFolder;
    private readonly BundleManifest? _manifest = BundleManifestUtility.PackageManifest;
    private readonly ServerHostsConfiguration _hosts;
    private readonly (string LoginUrl, string BundleUrl, string AnnounceUrl) _configured;
    private readonly SessionSettings _settings;
    private readonly bool _needsPlayers;
    private readonly bool _needsContent;
    private Task<LocalServers>? _players;
    private Task<ContentServer>? _content;
    private bool _refused;

    public MachineServers(SessionSettings settings)
    {
        ServerConfiguration configuration = Configuration.ResolveConfiguration<ServerConfiguration>()
            ?? throw new InvalidDataException("The program has no ServerConfiguration");
        _hosts = configuration.Hosts;
        _configured = (_hosts.LoginUrl, _hosts.BundleUrl, _hosts.AnnounceUrl);
        _hosts.Visited = settings.LoginUrl is { } given && given != _hosts.LoginUrl ? given : "";
        _hosts.LoginUrl = settings.LoginUrl ?? _hosts.LoginUrl;
        AssetBundleLoader.IsVisiting = settings.ContentUrl is { } content && content != _hosts.BundleUrl;
        _hosts.BundleUrl = settings.ContentUrl ?? _hosts.BundleUrl;
        _needsPlayers = _hosts.LoginUrl.Length == 0;
        if (_needsPlayers && settings.DayBegins is { } hour)
            ZentorDocument.BeginDaysAt(hour);
        _needsContent = _hosts.BundleUrl.Length == 0;
        _hosts.RunHere = _needsPlayers;
        _settings = settings;
        TransferKey = configuration.TransferKey;
        Begin();
    }

    private string TransferKey { get; }

    /// <summary>Null when the players are elsewhere, and until they are up.</summary>
    public LocalServers? Players => _players is { IsCompletedSuccessfully: true } ? _players.Result : null;

    /// <summary>Ends when all of them can be reached. After a failure the next call tries again.</summary>
    public async Task Ready()
    {
        Begin();
        try
        {
            if (_players != null)
                _hosts.LoginUrl = (await _players).LoginAddress;
            if (_content != null)
                _hosts.BundleUrl = (await _content).Address;
            if (_configured.AnnounceUrl.Length == 0 && _hosts.BundleUrl.Length > 0)
                _hosts.AnnounceUrl = News.AddressAt(_hosts.BundleUrl);
            if (_refused)
                SaveManager.Store = Session.ReadPreferences(); // the game that ran beside this one may have signed in meanwhile
            _refused = false;
        }
        catch (Exception error)
        {
            _refused = true;
            Log.Error(error, nameof(MachineServers));
            throw Explain(error);
        }

        if (Players != null)
            FindPlayer(Players.Recovery);
        else if (DeviceCode.Value.Length == 0 && DeviceCode.AtHome.Length > 0 && !Recovery.MayKnow(_folder, DeviceCode.AtHome))
            DeviceCode.PutAsideAtHome(); // the client asks the player whether it is the visited server's
    }

    /// <summary>
    /// Without a valid sign-in, lets the player choose from the saved games on
    /// this machine, so that a lost file doesn't mean a new account.
    /// </summary>
    private static void FindPlayer(Recovery recovery)
    {
        string code = DeviceCode.Value, device = DeviceInfo.UniqueID;
        if (code.Length == 0 && DeviceCode.IsDropped)
            return;
        Recovery.Standing standing = recovery.Find(code, device, SaveManager.GetInt64(ZDefine.KEY_GAME_ACCOUNT_ACCOUNT_ID));
        if (standing == Recovery.Standing.Moved)
            DeviceCode.Drop();
        if (standing != Recovery.Standing.Unknown)
            return;

        (string, Action)[] games = [.. recovery.GamesOf(device).Take(MostChoices)
            .Select(game => ($"{game.Name} · Lv {game.Level}", (Action)(() => Choose(game))))];
        if (games.Length > 0)
            throw new StartException(StartException.SavedGameWithoutSignIn, "The sign-in is missing or unknown", choices: games);
        if (code.Length > 0)
            throw new StartException(StartException.SavedGameGone, $"{Device.DataFolder} has no saved game", Leave);

        static void Leave()
        {
            DeviceCode.PutAsideAtHome();
            DeviceCode.Drop();
        }

        void Choose(Recovery.SavedGame game)
        {
            DeviceCode.PutAsideAtHome();
            DeviceCode.Value = recovery.Open(game.Account, device);
            if (!QvSocialAuth.HasChosenSocialAuth())
                QvSocialAuth.ConfigAsGuest(); // the question how to sign in is answered
            SaveManager.Flush();
        }
    }

    /// <summary>Closes the servers' files. Nothing is lost without it: all answered requests are on disk.</summary>
    public void Dispose()
    {
        (_hosts.LoginUrl, _hosts.BundleUrl, _hosts.AnnounceUrl) = _configured;
        _hosts.RunHere = false;
        _hosts.Visited = "";
        AssetBundleLoader.IsVisiting = false;
        if (_content is { IsCompletedSuccessfully: true })
            _content.Result.Dispose();
        // Off this thread: its own queue of tasks doesn't run any more.
        if (_players != null)
            Task.Run(async () => await (await _players).DisposeAsync())
                .ContinueWith(static _ => { }, TaskScheduler.Default).Wait(TimeSpan.FromSeconds(3));
    }

    private void Begin()
    {
        if (_needsPlayers && _players is null or { IsFaulted: true })
            _players = Task.Run(StartPlayers);
        if (_needsContent && _manifest != null && _content is null or { IsFaulted: true })
            _content = Task.Run(() =>
                new ContentServer(_manifest!, Path.Combine(_package, AssetBundleLoader.CacheFolderName), design: ReadDesign));
    }

    private LocalServers StartPlayers()
    {
        var settings = new ServerSettings
        {
            Folder = _folder,
            Design = ReadDesign(),
            TransferKey = TransferKey,
            FirstTutorialStep = _settings.FirstTutorialStep,
            Clock = _settings.Clock,
        };
        LocalServers servers = LocalServers.Start(settings);
        if (_settings.LobbyProxy != null)
            servers.AnnouncedLobby = _settings.LobbyProxy(servers.AnnouncedLobby);
        _ = Rehearsal.Start(settings);
        return servers;
    }

    private AllDataSheet ReadDesign()
    {
        try
        {
            return ZentorDocument.Read(File.ReadAllBytes(Path.Combine(_package, "ZentorDocument")));
        }
        catch (IOException error)
        {
            throw new StartException(StartException.FilesDamaged, error.Message);
        }
    }

    private static void Mend(DamagedStateException damaged)
    {
        if (!damaged.Mend())
            return;
        DeviceCode.Drop(); // the player has been told about the damage: don't ask again for the lost account
        SaveManager.Flush(); // the next start reads the preferences anew
    }

    private static StartException Explain(Exception error) => error switch
    {
        StartException known => known,
        LaterStateException => new StartException(StartException.SavedGameOfLaterVersion, error.Message),
        DamagedStateException { MayPass: true } unread => ExplainUnread(unread),
        DamagedStateException damaged => new StartException(
            damaged.HasCopy ? StartException.SavedGameHasCopy : StartException.SavedGameDamaged, damaged.Message, () => Mend(damaged)),
        _ => new StartException(StartException.UnlessDiskIsFull(StartException.SavedGameUnusable), error.Message),
    };

    private static StartException ExplainUnread(DamagedStateException unread)
    {
        long text = StartException.UnlessDiskIsFull(StartException.SavedGameUnread);
        if (text != StartException.SavedGameUnread)
            return new StartException(text, unread.Message);
        return new StartException(text, unread.Message, choices:
        [
            (LocalizationManager.Get(Again), static () => { }),
            (LocalizationManager.Get(unread.HasCopy ? UseCopy : BeginAnew), () => Mend(unread)),
        ]);
    }
}
