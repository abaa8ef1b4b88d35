using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Tutorial;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game;

/// <summary>Entry point of the client. The program that runs the frames loads the first scene, then calls <see cref="Main"/>.</summary>
public static class Program
{
    /// <summary>The scene with everything that exists longer than a module, in the order of creation.</summary>
    private const string FirstScene = "scene/FirstScene";

    /// <summary>Finds the content and starts to read the first scene on another thread, while the caller does other work.</summary>
    public static Task<Template> ReadFirstScene() => Task.Run(() =>
    {
        ComponentTypes.Add(typeof(Program).Assembly);
        MigrateCoreObject.RuntimeInitialize();
        Assets.Source = new BundleAssets();
        AssetBundleLoader.Initialize();
        return FindFirstScene();
    });

    /// <summary>Creates the first scene. The folders of <see cref="Device"/> must be set.</summary>
    /// <param name="read">The task of <see cref="ReadFirstScene"/>, if it was called earlier.</param>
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
        StartReader.Begin(); // not earlier: it would delay what the first picture needs
    }

    /// <summary>Loads fonts, colours and attribute sets that templates use by name.</summary>
    internal static void LoadStyles()
    {
        if (AssetBundleLoader.SimulateLoader != null)
            return; // set by a tool or test, which has loaded the styles itself
        Bundle styles = AssetBundleLoader.LoadAssetBundle("styles")?.Instance
            ?? throw new AssetBundleLoaderException("The content has no styles");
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
        master.Add<AudioManager>();
        master.Add<ZClient>();
        master.Add<GuideManager>();
    }

    /// <summary>Creates the services of other companies, or their local replacements.</summary>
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
