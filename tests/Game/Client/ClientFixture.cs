using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Networking;
using Zentor.Server;

namespace Zentor.Game.Tests;

/// <summary>The client with its boxes, and the real servers behind lines that can fail. No module runs: the test is the game.</summary>
internal sealed class ClientFixture : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;
    private readonly LocalServers _servers;

    public ClientFixture()
    {
        World = new World(bare: true);
        Log.Written += Keep;
        Device.PackageFolder = ContentFolder.Find();
        Device.DataFolder = _folder;
        SaveManager.Store = new Preferences();
        GameData.Clear();
        Program.LoadFirstScene();
        World.Run(Start(ZentorDocument.ReloadAsync));
        Texts.Source = LocalizationManager.Get;
        Assert.True(CoreObjectManager.Instance.loadBinary(ResourceBundle.Load<TextAsset>("default/AllDataSheet")!.Bytes));

        _servers = LocalServers.Start(new ServerSettings
        {
            Folder = Path.Combine(_folder, "servers"),
            Design = ZentorDocument.Instance!,
            ProvesSocialID = (_, json) => SocialToken.Length == 0 || json.Contains($"\"SocialToken\":\"{SocialToken}\""),
            Clock = Clock,
        });
        Lobby = new FaultyLine(_servers.LobbyAddress);
        Login = new FaultyLine(_servers.LoginAddress);
        _servers.AnnouncedLobby = Lobby.Address;
        Hosts.LoginUrl = Login.Address;
        Client = SceneObject.Create("MASTER").Add<ZClient>();
        foreach (EGameEvent which in Enum.GetValues<EGameEvent>())
            GameEventManager.RegisterEvent(which, sent => Events.Add(sent.EventID), this);
        World.Step(3);
    }

    public static ServerHostsConfiguration Hosts => Configuration.ResolveConfiguration<ServerConfiguration>()!.Hosts;

    public World World { get; }

    public FaultyLine Login { get; }

    public FaultyLine Lobby { get; }

    public ZClient Client { get; }

    /// <summary>The servers' clock.</summary>
    public MovedClock Clock { get; } = new(DateTimeOffset.UtcNow);

    /// <summary>The token that proves a sign-in elsewhere to the servers; empty: they believe every id.</summary>
    public string SocialToken { get; set; } = "";

    /// <summary>All that were sent, in order.</summary>
    public List<EGameEvent> Events { get; } = [];

    /// <summary>All lines that client and servers have logged.</summary>
    public ConcurrentQueue<string> Lines { get; } = new();

    public bool IsAsking => MessageBox.Instance!.Object.ActiveSelf;

    public string BoxText => string.Join("\n", MessageBox.Instance!.Object.AllBelow<UIText>().Select(text => text.Text));

    /// <summary>Starts a call on the game's main thread.</summary>
    public T Start<T>(Func<T> call) => World.Within(call);

    public void Do(Action call) => World.Within(() =>
    {
        call();
        return 0;
    });

    public T Run<T>(Func<Task<T>> call, [CallerArgumentExpression(nameof(call))] string what = "") => World.Run(Start(call), what: what);

    public void WaitFor(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "") =>
        World.Run(Start(() => Wait.Until(condition)), what: what);

    public void LogIn()
    {
        Run(Client.Reconnect);
        Run(Client.GetPlayerInfo);
    }

    /// <summary>Waits for a message box, answers it and returns its text.</summary>
    public string Answer(bool yes = true)
    {
        WaitFor(() => IsAsking);
        World.Step(20);
        string text = BoxText;
        World.Run(Start(() => yes ? MessageBox.Instance!.ButtonConfirmOnClick() : MessageBox.Instance!.ButtonCancelOnClick()));
        return text;
    }

    public void Dispose()
    {
        World.Dispose();
        Log.Written -= Keep;
        // The next test has the same configuration.
        Hosts.LoginUrl = "";
        Hosts.RunHere = false;
        Hosts.Visited = "";
        ModuleCoordinator.ServersReady = null;
        Login.Dispose();
        Lobby.Dispose();
        Task.Run(async () => await _servers.DisposeAsync()).Wait();
        AssetBundleLoader.UnloadAll(true);
        Directory.Delete(_folder, recursive: true);
    }

    private void Keep(LogLevel level, string line) => Lines.Enqueue(line);
}
