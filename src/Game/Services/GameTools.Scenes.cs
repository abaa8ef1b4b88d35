using Zentor.Engine;

namespace Zentor.Game.Services;

public static partial class GameTools
{
    private static string _currentLoadedScene = "";

    /// <summary>Loads a background scene and replaces the one that was loaded here before. Only one call at a time.</summary>
    public static async Task TryLoadScene(string sceneName)
    {
        if (_currentLoadedScene == sceneName && Scenes.Find(sceneName) != null)
            return;
        if (_currentLoadedScene != "")
            await TryUnloadScene(_currentLoadedScene);
        if (Scenes.Find(sceneName) != null)
            return;
        await LoadScene(sceneName);
        _currentLoadedScene = sceneName;
    }

    public static Task TryUnloadScene() => TryUnloadScene(_currentLoadedScene);

    public static Task TryUnloadScene(string sceneName)
    {
        if (Scenes.Find(sceneName) is not { } scene)
            return Task.CompletedTask;
        Scenes.Unload(scene);
        if (_currentLoadedScene == sceneName)
            _currentLoadedScene = "";
        return Task.CompletedTask;
    }

    public static void TrySetSceneActive(string sceneName)
    {
        if (Scenes.Find(sceneName) is { } scene)
            Scenes.SetActive(scene);
    }

    /// <summary>Deactivates the background scene while it is covered, so that it costs no time.</summary>
    public static void SetSceneAwake(bool awake)
    {
        if (Scenes.Find(_currentLoadedScene) is { } scene)
            foreach (SceneObject root in scene.Roots.ToArray())
                root.SetActive(awake);
    }

    /// <summary>Adds a scene of the bundle "scene".</summary>
    internal static async Task<Scene> LoadScene(string sceneName)
    {
        Template template = await ResourceBundle.LoadAsync<Template>($"scene/{sceneName}")
            ?? throw new AssetBundleLoaderException($"There is no scene '{sceneName}'");
        await Background.Run(template.Prepare);
        Scene scene = Scenes.Create(sceneName);
        SceneObject root = template.InstantiateAsleep();
        Scenes.MoveTo(root, scene);
        root.Wake();
        return scene;
    }
}
