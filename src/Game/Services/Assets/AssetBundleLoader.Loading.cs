using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Services;

public static partial class AssetBundleLoader
{
    /// <summary>
    /// Starts loading a bundle and its dependencies. Null when one of them is unknown. The returned object's state tells when it is loaded.
    /// </summary>
    public static AssetBundleInfo? LoadAssetBundleAsync(string assetBundleName)
    {
        if (SimulateLoader != null || !s_AssetBundles.TryGetValue(assetBundleName, out AssetBundleInfo? info))
            return null;
        lock (_changing)
        {
            if (info.State != AssetBundleLoadState.Unload)
                return info;

            // Set before the dependencies are loaded, because two bundles can need each other.
            info.State = AssetBundleLoadState.Loading;
            info.Load = LoadFile(info);
        }

        foreach (string needed in info.Details.Dependencies)
            if (LoadAssetBundleAsync(needed) == null)
                return null;
        return info;
    }

    /// <summary>Loads a bundle at once. Null also while it is loading in the background.</summary>
    public static AssetBundleInfo? LoadAssetBundle(string assetBundleName)
    {
        if (SimulateLoader != null || !s_AssetBundles.TryGetValue(assetBundleName, out AssetBundleInfo? info))
            return null;
        lock (_changing)
            return LoadAssetBundleInternal(info, takesOver: false) && LoadAllDependencies(info, takesOver: false) ? info : null;
    }

    /// <summary>
    /// Loads an asset. When it doesn't exist or its bundle can't be loaded, the operation completes without a result, not with an error.
    /// </summary>
    public static IAsyncOperation<object> LoadAssetAsync(string assetBundleName, string assetName, Type type)
    {
        if (SimulateLoader != null)
            return SimulateLoader.LoadAssetAsync(assetBundleName, assetName, type);
        return LoadAssetBundleAsync(assetBundleName) is { } info
            ? Async.ToAsync<object>(LoadAsset(info, assetName, type)!)
            : AsyncOperationSource<object>.DefaultCompleted;
    }

    /// <summary>
    /// Loads an asset at once, for sounds and models that are needed now. If its bundle is loading in the background, it is loaded a second
    /// time here. Any thread can call it.
    /// </summary>
    public static object? LoadAsset(string assetBundleName, string assetName, Type type) =>
        SimulateLoader != null
            ? SimulateLoader.LoadAsset(assetBundleName, assetName, type)
            : LoadNow(assetBundleName)?.Find(type, assetName);

    /// <param name="unloadAllObjects">True to unload the assets, too, that were loaded from it.</param>
    public static void Unload(string assetBundleName, bool unloadAllObjects)
    {
        if (s_AssetBundles.TryGetValue(assetBundleName, out AssetBundleInfo? info))
            Unload(info, unloadAllObjects);
    }

    /// <summary>Unloads a bundle. One that is still loading stays.</summary>
    public static void Unload(AssetBundleInfo info, bool unloadAllObjects)
    {
        lock (_changing)
        {
            if (SimulateLoader != null || info.State != AssetBundleLoadState.Loaded)
                return;
            info.State = AssetBundleLoadState.Unload;
            info.Instance?.Unload(unloadAllObjects);
            info.Instance = null;
        }
    }

    public static void UnloadAll(bool unloadAllObjects) => UnloadAllStartWith("", unloadAllObjects);

    public static void UnloadAllStartWith(string nameStartWith, bool unloadAllObjects)
    {
        foreach (AssetBundleInfo info in s_AssetBundles.Values)
            if (info.Identifier.StartsWith(nameStartWith, StringComparison.Ordinal))
                Unload(info, unloadAllObjects);
    }

    private static Bundle? LoadNow(string assetBundleName)
    {
        lock (_changing)
            return s_AssetBundles.TryGetValue(assetBundleName, out AssetBundleInfo? info)
                && LoadAssetBundleInternal(info, takesOver: true) && LoadAllDependencies(info, takesOver: true)
                ? info.Instance
                : null;
    }

    private static async Task LoadFile(AssetBundleInfo info)
    {
        Bundle? bundle = await Background.Await(Bundle.OpenAsync(GetAssetBundlePath(info)));
        lock (_changing)
        {
            if (info.State == AssetBundleLoadState.Loading)
            {
                info.Instance = bundle;
                info.State = bundle == null ? AssetBundleLoadState.Unload : AssetBundleLoadState.Loaded;
                return;
            }
        }

        bundle?.Unload(true); // loaded by <see cref="LoadNow"/> meanwhile
    }

    private static async Task<object?> LoadAsset(AssetBundleInfo info, string assetName, Type type)
    {
        await info.Load;
        foreach (string name in info.Details.Dependencies)
        {
            // Starts the load again if the dependency was unloaded meanwhile.
            AssetBundleInfo? needed = LoadAssetBundleAsync(name);
            if (needed != null)
                await needed.Load;
            if (needed?.State == AssetBundleLoadState.Loaded)
                continue;
            Log.Error($"[AssetBundleLoader] '{info.Identifier}/{assetName}' needs the bundle '{name}', which cannot be loaded");
            return null;
        }

        return info.Instance == null ? null : await Background.Await(info.Instance.FindAsync(type, assetName));
    }

    private static bool LoadAssetBundleInternal(AssetBundleInfo info, bool takesOver)
    {
        if (info.State == AssetBundleLoadState.Loaded)
            return true;
        if (info.State == AssetBundleLoadState.Loading && !takesOver)
            return false;
        info.Instance = Bundle.Open(GetAssetBundlePath(info));
        if (info.Instance == null)
            return false;
        info.State = AssetBundleLoadState.Loaded;
        return true;
    }

    private static bool LoadAllDependencies(AssetBundleInfo info, bool takesOver)
    {
        foreach (string name in info.Details.Dependencies)
        {
            if (!s_AssetBundles.TryGetValue(name, out AssetBundleInfo? needed))
                return false;
            if (needed.State != AssetBundleLoadState.Loaded
                && !(LoadAssetBundleInternal(needed, takesOver) && LoadAllDependencies(needed, takesOver)))
            {
                return false;
            }
        }

        return true;
    }
}
