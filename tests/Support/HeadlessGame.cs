using System.Numerics;
using System.Runtime.CompilerServices;
using Zentor.Game.App;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Tests;

/// <summary>
/// The game with its real content and without a window: open any window, tap on its objects, check the result. Errors that the
/// game logs are in <see cref="Errors"/>.
/// </summary>
public sealed class HeadlessGame : IDisposable, IAssetBundleSimulateLoader
{
    private const double Frame = 1 / 60.0;

    /// <summary>The objects of the lobby that windows need: masks, and the roots under which they are placed.</summary>
    private const string Lobby = """
        <ZLobbyModule>
          <UIPageController set="_lobbyPageController"><Panel set="_pageObjects"/></UIPageController>
          <Panel set="_maskOuter" active="false"><Image set="_maskInner" colour="#0000"/></Panel>
          <Panel set="_goLoadingMask"><Text set="_textLoading"/></Panel>
          <Panel set="_goGachaOpeningRoot"/>
          <Panel set="_goGachaMask" active="false"><Image set="_imageGachaMask"/></Panel>
          <Panel set="_cgMainPanel"><With.CanvasGroup/></Panel>
          <Panel set="_goFullScreen"/>
          <UIWindowManager><Panel set="_innerWindowRoot"/><Panel set="_outerWindowRoot"/></UIWindowManager>
          <Panel name="BlockMask" set="_blockMask"><NullGraphic/></Panel>
        </ZLobbyModule>
        """;

    private static Design.AllDataSheet? _document;

    private readonly World _world = new(bare: true) { Patience = 120_000 }; // long, since these servers always answer
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;
    private SceneObject _lobby;
    private Server.LocalServers? _servers;
    private readonly Dictionary<string, object> _own = [];
    private readonly Lazy<FolderAssets> _content = new(() => new FolderAssets(ContentFolder.Find()));

    public HeadlessGame(string language = "en_us")
    {
        Device.PackageFolder = ContentFolder.Find();
        Device.DataFolder = _folder;
        Game.Program.LoadFirstScene();
        Addressables.Reload(); // another test may have loaded other content
        _document ??= Design.AllDataSheet.Parser.ParseFrom(File.ReadAllBytes(Path.Combine(ContentFolder.Find(), "ZentorDocument")));
        ZentorDocument.Instance = _document;
        Texts.Source = LocalizationManager.Get;
        LocalizationManager.SetLanguage(language);
        _lobby = new Template("Lobby", Lobby).Instantiate();
        Step(3); // services come up within two frames
        Run(ZContentManager.Instance!.LoadContent);
    }

    /// <summary>A guest on real servers: windows ask for the account as soon as they open.</summary>
    /// <param name="clock">The servers'. By default it is Wednesday: weekends have events of their own,
    /// and on Mondays boards and seasons begin.</param>
    public void SignIn(TimeProvider? clock = null)
    {
        Run(ZentorDocument.ReloadAsync);
        CoreObjectManager.Instance.loadBinary(ResourceBundle.Load<TextAsset>("default/AllDataSheet")!.Bytes);
        _servers = Server.LocalServers.Start(new Server.ServerSettings
        {
            Folder = Path.Combine(_folder, "servers"),
            Design = ZentorDocument.Instance!,
            ProvesSocialID = (_, _) => true,
            Clock = clock ?? MovedClock.On(DayOfWeek.Wednesday),
        });
        Configuration.ResolveConfiguration<ServerConfiguration>()!.Hosts.LoginUrl = _servers.LoginAddress;
        Game.Client.ZClient client = SceneObject.Create("MASTER").Add<Game.Client.ZClient>();
        Step(3);
        Run(client.Reconnect);
        Run(client.GetPlayerInfo);
    }

    /// <summary>
    /// Puts the real lobby with its pages and bars in the place of the bare one, or of the last one. The player must have signed in.
    /// </summary>
    public void EnterLobby()
    {
        Do(() => GameTools.Destroy(_lobby));
        Step();
        _lobby = Start(() => Assets.Find<Template>("mod/Lobby")!.Instantiate());
        int page = ZLobbyModule.Instance!.GetInitPageIndex();
        ZLobbyModule.ClearShortCutSettings();
        Do(ZLobbyModule.Instance.UIZoomIn); // brings the bars in
        Step(3);
        Run(() => UIPageButtonBar.Instance!.GoPage(page, preload: true, showFadeEffect: false));
    }

    /// <summary>Tells the game that a day has begun. What it has heard from the servers counts no more.</summary>
    public void BeginDay() => Do(() =>
    {
        Game.Client.ZClient.Instance!.ForgetAnswers();
        new ZentorEventArgs(EGameEvent.DAY_CHANGED).SendEvent();
    });

    /// <summary>Sounds of all scenes, and those that outlive their scene.</summary>
    public static IEnumerable<AudioSource> Sounds =>
        Scenes.Loaded.Append(Scenes.Persistent).SelectMany(scene => scene.Roots).SelectMany(root => root.AllBelow<AudioSource>());

    public IReadOnlyCollection<string> Errors => _world.Errors;

    public UIWindowManager Windows => UIWindowManager.Instance!;

    /// <summary>
    /// The servers of the signed-in player. <see cref="Server.LocalServers.Patron"/> gives the player all that a test needs.
    /// </summary>
    public Server.LocalServers Servers => _servers ?? throw new InvalidOperationException("nobody has signed in");

    /// <summary>Whether the lobby takes no touches now.</summary>
    public bool IsBlocked => _lobby.Find("BlockMask")!.ActiveSelf;

    /// <summary>A template or timeline that the content doesn't have, for windows of the test's own.</summary>
    public void Add(string path, string xml)
    {
        _own[path] = xml.StartsWith("<Timeline>", StringComparison.Ordinal) ? new Timeline(path, xml) : new Template(path, xml);
        AssetBundleLoader.SimulateLoader = this;
    }

    public void Step(int frames = 1) => _world.Step(frames, Frame);

    /// <summary>One frame that takes so long.</summary>
    public void Step(double seconds) => _world.Step(1, seconds);

    public void Wait(double seconds) => Step((int)Math.Ceiling(seconds / Frame));

    /// <summary>Starts a task on the game's main thread and runs frames until it is completed.</summary>
    public T Run<T>(Func<Task<T>> start, [CallerArgumentExpression(nameof(start))] string what = "") =>
        _world.Run(Start(start), Frame, what);

    public void Run(Func<Task> start, [CallerArgumentExpression(nameof(start))] string what = "") => _world.Run(Start(start), Frame, what);

    /// <summary>Starts a call on the game's main thread. A task continues with the next frames.</summary>
    public T Start<T>(Func<T> start) => _world.Within(start);

    public void Do(Action action) => _world.Within(() =>
    {
        action();
        return 0;
    });

    public T Open<T>(string name, Action<T>? fill = null) where T : UIGenericWindow =>
        Run(() => Windows.OpenWindow(name, fill)) ?? throw new InvalidOperationException($"{name} doesn't open");

    public T Open<T>(Action<T>? fill = null) where T : UIGenericWindow => Open(typeof(T).Name, fill);

    public void Close(UIGenericWindow window) => Run(() => window.Close());

    /// <summary>Touches the middle of the object with that name. If another object covers it, that one gets the touch.</summary>
    public void Tap(string path) => Tap(Find(path).Rect);

    /// <summary>A finger on the topmost text that says this.</summary>
    public void TapText(string text) => Tap(FindText(text) ?? throw new InvalidOperationException($"nothing says {text}"));

    public void Tap(Component component) => Tap(component.Rect);

    public void Tap(RectTransform rect)
    {
        Vector3 middle = rect.ToWorld(new Vector3(rect.Area.Centre, 0));
        var at = new Vector2(middle.X, middle.Y);
        Input.Post(new InputEvent(InputKind.PointerDown, 0, at));
        Step(2);
        Input.Post(new InputEvent(InputKind.PointerUp, 0, at));
        Step();
    }

    /// <summary>The topmost active object whose path ends with this.</summary>
    public SceneObject Find(string path) =>
        All().LastOrDefault(node => node.ActiveInHierarchy && ("/" + node.Path).EndsWith("/" + path, StringComparison.Ordinal))
        ?? throw new InvalidOperationException($"nothing is called {path}");

    /// <summary>Whether a text that can be seen says this.</summary>
    public bool Shows(string text) => FindText(text) != null;

    public int LiveObjects => All().Count();

    public void Dispose()
    {
        AssetBundleLoader.SimulateLoader = null;
        _world.Dispose();
        if (_servers != null)
            Task.Run(async () => await _servers.DisposeAsync()).Wait();
        if (_content.IsValueCreated)
            _content.Value.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    object? IAssetBundleSimulateLoader.LoadAsset(string assetBundleName, string assetName, Type type) =>
        _own.GetValueOrDefault($"{assetBundleName}/{assetName}") ?? _content.Value.Find(type, $"{assetBundleName}/{assetName}");

    IAsyncOperation<object> IAssetBundleSimulateLoader.LoadAssetAsync(string assetBundleName, string assetName, Type type) =>
        Async.FromResult(((IAssetBundleSimulateLoader)this).LoadAsset(assetBundleName, assetName, type));

    public static UIText? FindText(string text) =>
        All().LastOrDefault(node => node.ActiveInHierarchy && node.Get<UIText>()?.Text.Contains(text) == true)?.Get<UIText>();

    private static IEnumerable<SceneObject> All()
    {
        return Scenes.Loaded.Append(Scenes.Persistent).SelectMany(scene => scene.Roots).SelectMany(Below);

        static IEnumerable<SceneObject> Below(SceneObject node) => node.Children.SelectMany(Below).Prepend(node);
    }
}
