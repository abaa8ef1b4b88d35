using System.Numerics;
using System.Runtime.CompilerServices;
using Quorvane.AssetBundles.Protobuf;
using Zentor.Game.App;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Server;
using Zentor.Server.Content;

namespace Zentor.Game.Tests.Windows;

/// <summary>The real program from its first frame on, with servers of its own and without a window. The test is the player.</summary>
internal sealed class StartedGame : IDisposable
{
    private readonly World _world = new(bare: true);
    private readonly LocalServers _servers;

    /// <param name="before">Sets values that an earlier run of the game could have left.</param>
    public StartedGame(Action before) : this(null, null, before) { }

    /// <param name="offered">The content server's manifest; null for the content of the program.</param>
    /// <param name="rules">Changes the design data of the servers.</param>
    public StartedGame(
        BundleManifest? offered = null, string? assets = null, Action? before = null, Action<Design.AllDataSheet>? rules = null)
    {
        Device.PackageFolder = ContentFolder.Find();
        Device.DataFolder = Folder;
        LocalizationManager.SetLanguage("en_us");
        before?.Invoke();
        Design.AllDataSheet design = Design.AllDataSheet.Parser.ParseFrom(
            File.ReadAllBytes(Path.Combine(ContentFolder.Find(), "ZentorDocument")));
        rules?.Invoke(design);
        _servers = LocalServers.Start(Path.Combine(Folder, "servers"), design);
        Content = new ContentServer(offered ?? BundleManifestUtility.PackageManifest!, assets ?? AssetBundleLoader.PackageCachePath);
        Hosts.LoginUrl = _servers.LoginAddress;
        Hosts.BundleUrl = Content.Address;
        ModuleCoordinator.ServersReady = null;
        _world.Within(() =>
        {
            Program.LoadFirstScene();
            Program.Main();
            return 0;
        });
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("zentor-test-").FullName;

    public ContentServer Content { get; }

    public string LoginAddress => _servers.LoginAddress;

    public Patron Patron => _servers.Patron;

    public IReadOnlyCollection<string> Errors => _world.Errors;

    public static ServerHostsConfiguration Hosts => Configuration.ResolveConfiguration<ServerConfiguration>()!.Hosts;

    public void EnterLobby()
    {
        Tap("Sign In as Guest");
        Tap("Click to start");
        WaitForLobby();
    }

    /// <summary>Until it has shown all that greets a player.</summary>
    public void WaitForLobby() =>
        WaitFor(() => ZLobbyModule.Instance is { CurrentPageIndex: >= 0 } && !ZMonitor.Exist(ZDefine.LOCKER_KEY_LOBBY_INIT)
            && UIWindowManager.Instance?.TopWindow is not (UIDailyWindow or UIActivityADWindow));

    public void Do(Action call) => _world.Within(() =>
    {
        call();
        return 0;
    });

    /// <summary>Starts a task on the game's main thread and runs frames until it is completed.</summary>
    public T Run<T>(Func<Task<T>> start) => _world.Run(_world.Within(start));

    /// <summary>Seconds of game time.</summary>
    public void Play(double seconds) => _world.Step((int)(seconds * 20), 0.05);

    /// <summary>Until a text is seen that says this.</summary>
    public void WaitFor(string text) => WaitFor(() => HeadlessGame.FindText(text) != null, $"the wait for \"{text}\"");

    /// <summary>Runs frames until the condition holds. Closes the windows that greet a player each day.</summary>
    public void WaitFor(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "") =>
        _world.Run(_world.Within(() => Wait.Until(() =>
        {
            if (UIWindowManager.Instance?.TopWindow is UIDailyWindow { Performing: false } or UIActivityADWindow { Performing: false })
                UIWindowManager.Instance.TopWindow.Close().Forget();
            return condition();
        })), seconds: 0.01, what);

    /// <param name="atOnce">Without a look whether it has come to rest.</param>
    public void Tap(string text, bool atOnce = false)
    {
        WaitFor(text);
        if (!atOnce)
            _world.Step(6);
        RectTransform rect = HeadlessGame.FindText(text)!.Rect;
        Vector3 middle = rect.ToWorld(new Vector3(rect.Area.Centre, 0));
        Input.Post(new InputEvent(InputKind.PointerDown, 0, new Vector2(middle.X, middle.Y)));
        _world.Step(2);
        Input.Post(new InputEvent(InputKind.PointerUp, 0, new Vector2(middle.X, middle.Y)));
        _world.Step();
    }

    public void Dispose()
    {
        _world.Dispose();
        Content.Dispose();
        Task.Run(async () => await _servers.DisposeAsync()).GetAwaiter().GetResult();
        Hosts.LoginUrl = "";
        Hosts.BundleUrl = "";
        AssetBundleLoader.UnloadAll(true);
        Directory.Delete(Folder, recursive: true);
    }
}
