using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Tutorial;
using Zentor.Networking;

namespace Zentor.Game;

/// <summary>Where the client begins: the program that runs the frames loads the first scene, then calls <see cref="Main"/>.</summary>
public static class Program
{
    /// <summary>Everything that outlives the modules, in the order in which it comes up.</summary>
    private const string FirstScene = "scene/FirstScene";

    /// <summary>Makes the content known and begins to read the first scene, beside whatever the caller does meanwhile.</summary>
    public static Task<Template> ReadFirstScene() => Task.Run(() =>
    {
        ComponentTypes.Add(typeof(Program).Assembly);
        MigrateCoreObject.RuntimeInitialize();
        Assets.Source = new BundleAssets();
        AssetBundleLoader.Initialize();
        return FindFirstScene();
    });

    /// <summary>Wakes the first scene. The folders of <see cref="Device"/> must be set.</summary>
    /// <param name="read">From <see cref="ReadFirstScene"/>, for whoever called it earlier.</param>
    public static void LoadFirstScene(Task<Template>? read = null)
    {
        try
        {
            (read ?? ReadFirstScene()).GetAwaiter().GetResult().Instantiate();
        }
        catch (Exception error) when (error is AssetBundleLoaderException or InvalidDataException)
        {
            AssetBundleLoader.Repair(); // the fault may lie in a download
            FindFirstScene().Instantiate();
        }
    }

    public static void Main()
    {
        CreateMasterGameObject();
        CreateSDKGameObject();
        StartReader.Begin(); // not before: it would hold up what the first picture waits for
    }

    /// <summary>Fonts, colours and sets of attributes that templates name.</summary>
    internal static void LoadStyles()
    {
        if (AssetBundleLoader.SimulateLoader != null)
            return; // whoever put it there knows them
        Bundle styles = AssetBundleLoader.LoadAssetBundle("styles")?.Instance ?? throw new AssetBundleLoaderException("The content has no styles");
        Styles.Load(styles.Entries.Select(entry => $"styles/{entry.Name}"));
    }

    private static Template FindFirstScene()
    {
        LoadStyles();
        Template scene = Assets.Find<Template>(FirstScene) ?? throw new AssetBundleLoaderException($"The content has no {FirstScene}");
        scene.Prepare();
        return scene;
    }

    private static void CreateMasterGameObject()
    {
        SceneObject master = GameTools.CreateUniqueGameObject("MASTER", dontDestroy: true);
        master.Add<ModuleManager>();
        master.Add<ZClient>();
        master.Add<GuideManager>();
    }

    /// <summary>Services of other companies, or what stands in for them here.</summary>
    private static void CreateSDKGameObject()
    {
        if (Scenes.FindObject("/SDK") != null)
            return;
        SceneObject sdk = GameTools.CreateUniqueGameObject("SDK", dontDestroy: true);
        sdk.Add<QVFacebook>();
        sdk.Add<QvSocialAuth>();
        sdk.Add<QVFirebase>();
        sdk.Add<QVAnalytics>();
        sdk.Add<QVAppsFlyer>();
        sdk.Add<QVTallySDK>();
    }
}
