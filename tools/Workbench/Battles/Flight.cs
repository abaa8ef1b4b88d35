using Quorvane.Event;
using Zentor.Battle;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Engine.Desktop;
using Zentor.Game.App;
using Zentor.Game.BattleView;
using Zentor.Game.Services;
using Zentor.Networking;
using Zentor.Play;

namespace Zentor.Workbench.Battles;

/// <summary>A battle with its picture, without account and lobby.</summary>
internal sealed class Flight : IDisposable
{
    private readonly GameLoop _loop = new();
    private readonly LocalContent _content;
    private readonly ZWorldBehaviour _scene;

    public Flight(Design.AllDataSheet document, int stage, int width, int height, bool hidden, BattleLog log, int seed, bool begins)
    {
        Window = new DesktopWindow("Zentor", width, height, hidden);
        _content = new LocalContent();
        ZentorDocument.Instance = document; // the content's own may be older than the sources
        ZWorldConfig config = ZGameModule.GetWorldConfig(false, stage);
        config.FreeContinue = true; // there is no account to pay from
        string[] rivals = ["Nimbus", "Saltwind", "Old Sock", "Bookworm", "Marigold", "Tin Whistle", "Last Bus"];
        // The rivals of a race.
        GameData.SetData(ZDefine.KEY_PVP_PLAYER_INFO,
            rivals.Select((name, i) => new SPVPGameData(i, name, 50500001 + i % 6, 0, "")).ToList());
        AssetBundleLoader.SimulateLoader = new PackedAssets(Assets.Source!);
        SceneObject services = SceneObject.Create("Services");
        services.Add<UpdateManager>();
        services.Add<GameEventManager>(); // delivers the events by which a film asks for a tap
        SceneObject battle = Assets.Find<Template>("battle/Battle")!.Instantiate();
        _scene = battle.GetBelow<ZWorldBehaviour>()!;
        _scene.Flight = log;
        _scene.Seed = seed;

        SceneObject screen = SceneObject.CreateUi("Screen");
        screen.Rect.Fill();
        _scene.EnvironmentDeployer.Locate2D(screen);
        Task load = Load(services.Add<ZContentManager>(), config);
        while (!load.IsCompleted)
            Step(0);
        load.GetAwaiter().GetResult(); // completed: only throws its exception
        _scene.Create(config);
        if (begins)
            _scene.StartPlayGame(); // otherwise the first touch does it
    }

    public DesktopWindow Window { get; }

    public ZWorldBehaviour Scene => _scene;

    public ZWorld World => _scene.World!;

    public BattleLog Log => _scene.Flight;

    public BattleOutcome Outcome => Log.Outcome;

    /// <summary>The hash of the battle's last frame. Frames behind the result's window don't count.</summary>
    public ulong Hash { get; private set; }

    /// <summary>Whether the player has closed the last panel.</summary>
    public bool IsLeft => _scene.BattleUIBehaviour is { IsLeaving: true };

    /// <summary>Puts the developers' sliders over the battle.</summary>
    public void Tune()
    {
        SaveManager.Store = new Preferences(Path.Combine(AppContext.BaseDirectory, "tuning.json"));
        Assets.Find<Template>("battle/DebugMenu")!.Instantiate(_scene.MoveBehaviour!.Object.Parent)
            .Get<ZDebugMenuBehaviour>()!.Initialize(_scene.MoveBehaviour, _scene.MenuBehaviour!);
    }

    /// <summary>Keeps the blur of a rush on.</summary>
    public void Rush()
    {
        World.Mileage._Modifier.TarValue = 1.6;
        Window.Graphics.BlursViews = true;
    }

    /// <summary>Runs in real time until the player leaves the battle or closes the window.</summary>
    public void Run() => Window.Run(Step, () => IsLeft);

    private async Task Load(ZContentManager content, ZWorldConfig config)
    {
        await content.LoadContent();
        await _scene.PreloadAsync(config, 0);
    }

    public void Step(double seconds)
    {
        bool flies = Outcome == BattleOutcome.Playing;
        Window.Step(_loop, seconds);
        if (flies)
            Hash = _scene.Flight.Hash;
    }

    public void Dispose()
    {
        AssetBundleLoader.SimulateLoader = null;
        _content.Dispose();
        Window.Dispose();
        _loop.Dispose();
    }
}
