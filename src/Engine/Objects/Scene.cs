namespace Zentor.Engine;

/// <summary>Root objects that come and go together.</summary>
public sealed class Scene(string name)
{
    internal List<SceneObject> RootList { get; } = [];

    public string Name { get; } = name;

    public IReadOnlyList<SceneObject> Roots => RootList;

    public bool IsLoaded { get; internal set; } = true;
}

/// <summary>The loaded scenes. New objects without a parent land in the active one.</summary>
public static class Scenes
{
    private static readonly List<Scene> _all = [];

    /// <summary>Holds what outlives every scene. It is never unloaded and is drawn last.</summary>
    public static Scene Persistent { get; private set; } = null!;

    public static Scene Active { get; private set; } = null!;

    /// <summary>In the order in which they were loaded, without the persistent one.</summary>
    public static IReadOnlyList<Scene> Loaded => _all;

    static Scenes() => Reset();

    public static Scene Create(string name)
    {
        var scene = new Scene(name);
        _all.Add(scene);
        return scene;
    }

    public static Scene? Find(string name) => _all.Find(scene => scene.Name == name);

    public static void SetActive(Scene scene) =>
        Active = scene.IsLoaded ? scene : throw new InvalidOperationException($"scene {scene.Name} is unloaded");

    /// <summary>Destroys all its objects at once. The last scene stays: something must take new objects.</summary>
    public static bool Unload(Scene scene)
    {
        if (_all.Count < 2 || !_all.Contains(scene))
            return false;
        _all.Remove(scene);
        if (Active == scene)
            Active = _all[^1];
        foreach (SceneObject root in scene.RootList.ToArray())
            root.DestroyNow();
        scene.IsLoaded = false;
        return true;
    }

    /// <summary>Lets an object of the top level outlive its scene.</summary>
    public static void Keep(SceneObject root) => root.MoveTo(Persistent);

    public static void MoveTo(SceneObject root, Scene scene) => root.MoveTo(scene);

    /// <summary>First component of that type in all scenes, in loading order.</summary>
    public static T? FindComponent<T>(bool includeInactive = false) where T : class
    {
        foreach (Scene scene in _all.Append(Persistent))
            foreach (SceneObject root in scene.RootList)
                if (root.GetBelow<T>(includeInactive) is { } found)
                    return found;
        return null;
    }

    /// <summary>An active object by its path from the top of any scene: "/SDK".</summary>
    public static SceneObject? FindObject(string path)
    {
        string[] names = path.Trim('/').Split('/', 2);
        foreach (Scene scene in _all.Append(Persistent))
            foreach (SceneObject root in scene.RootList)
                if (root.Name == names[0] && (names.Length == 1 ? root : root.Find(names[1])) is { ActiveInHierarchy: true } found)
                    return found;
        return null;
    }

    internal static void Reset()
    {
        foreach (Scene scene in _all.Append(Persistent).ToArray())
            foreach (SceneObject root in scene?.RootList.ToArray() ?? [])
                root.DestroyNow();
        _all.Clear();
        Persistent = new Scene("Persistent");
        Active = Create("Main");
    }
}
