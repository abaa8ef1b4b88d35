/*
 * Sets up a whole battle stage from the packed content for tests to play through. The constructor
 * connects the static asset sources, loads styles and design data, instantiates the scene,
 * preloads and creates the stage and starts it; a test then calls `Step` and looks at `Scene` and
 * `Errors`. As the sources are static and `Dispose` sets them to null, only one battle can exist
 * at a time.
 */
using Zentor.Battle;
using Zentor.Game.BattleView;

namespace Zentor.Game.Tests.BattleView;

/// <summary>A stage with its whole picture, but for a device that draws it. Made of the packed content.</summary>
public sealed class Battle : IDisposable, IAssetBundleSimulateLoader
{
    private readonly FolderAssets _assets = new(ContentFolder.Find());
    private readonly World _world = new();

    public Battle(long stage, int seed = 1)
    {
        ComponentTypes.Add(typeof(ZWorldBehaviour).Assembly);
        // The sources come first, because the document and the scene below are found through them.
        Assets.Source = _assets;
        AssetBundleLoader.SimulateLoader = this;
        Styles.Load(_assets.Bundles.SelectMany(bundle => bundle.Entries.Where(entry => entry.Kind == "styles").Select(entry => $"{bundle.Name}/{entry.Name}")));
        ZentorDocument.Instance = Design.AllDataSheet.Parser.ParseFrom(Assets.Find<TextAsset>("default/ZentorDocument")!.Bytes);

        Scene = Assets.Find<Template>("battle/Battle")!.Instantiate().GetBelow<ZWorldBehaviour>()!;
        Scene.Seed = seed;
        SceneObject screen = SceneObject.CreateUi("Screen");
        screen.Rect.Fill();
        Scene.EnvironmentDeployer.Locate2D(screen);
        ZWorldConfig config = ZGameModule.GetWorldConfig(stage);
        // Runs the world until preloading is complete, as `Create` comes right after it.
        _world.Run(Scene.PreloadAsync(config, 0));
        Scene.Create(config);
        Scene.StartPlayGame();
    }

    public ZWorldBehaviour Scene { get; }

    public List<string> Errors => _world.Errors;

    public void Step(double seconds) => _world.Step(1, seconds);

    public object? LoadAsset(string assetBundleName, string assetName, Type type) => _assets.Find(type, $"{assetBundleName}/{assetName}");

    /// <summary>
    /// The asset is found at once and handed over as a finished operation, so no frame passes.
    /// </summary>
    public IAsyncOperation<object> LoadAssetAsync(string assetBundleName, string assetName, Type type) =>
        Async.ToAsync(Task.FromResult(LoadAsset(assetBundleName, assetName, type)!));

    public void Dispose()
    {
        // The world ends first, while its objects can still find assets; the folder is closed
        // last.
        _world.Dispose();
        AssetBundleLoader.SimulateLoader = null;
        Assets.Source = null;
        _assets.Dispose();
    }
}
