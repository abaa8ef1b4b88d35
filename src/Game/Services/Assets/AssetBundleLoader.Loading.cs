using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Services;

public static partial class AssetBundleLoader
{
    /// <summary>Starts loading a bundle and all that it needs. Null when one of them is unknown. Watch the record's state.</summary>
    public static AssetBundleInfo? LoadAssetBundleAsync(string assetBundleName)
    {
        if (SimulateLoader != null || !s_AssetBundles.TryGetValue(assetBundleName, out AssetBundleInfo? info))
            return null;
        lock (_changing)
        {
            if (info.State != AssetBundleLoadState.Unload)
                return info;

            // Loading before its needs are looked at: bundles may need each other.
            info.State = AssetBundleLoadState.Loading;
            info.Load = LoadFile(info);
        }

        foreach (string needed in info.Details.Dependencies)
            if (LoadAssetBundleAsync(needed) == null)
                return null;
        return info;
    }

    /// <summary>Null also while the bundle is being loaded in the background.</summary>
    public static AssetBundleInfo? LoadAssetBundle(string assetBundleName)
    {
        if (SimulateLoader != null || !s_AssetBundles.TryGetValue(assetBundleName, out AssetBundleInfo? info))
            return null;
        lock (_changing)
            return LoadAssetBundleInternal(info, takesOver: false) && LoadAllDependencies(info, takesOver: false) ? info : null;
    }

    /// <summary>Completes without a result, not with an error, when there is no such asset or its bundle can't be loaded.</summary>
    public static IAsyncOperation<object> LoadAssetAsync(string assetBundleName, string assetName, Type type)
    {
        if (SimulateLoader != null)
            return SimulateLoader.LoadAssetAsync(assetBundleName, assetName, type);
        return LoadAssetBundleAsync(assetBundleName) is { } info
            ? Async.ToAsync<object>(LoadAsset(info, assetName, type)!)
            : AsyncOperationSource<object>.DefaultCompleted;
    }

    /// <summary>Takes over from a load in the background: a sound or model that is asked for now can't come later. Any thread may.</summary>
    public static object? LoadAsset(string assetBundleName, string assetName, Type type) =>
        SimulateLoader != null
            ? SimulateLoader.LoadAsset(assetBundleName, assetName, type)
            : LoadNow(assetBundleName)?.Find(type, assetName);

    /// <param name="unloadAllObjects">Whether the assets that came from it go too.</param>
    public static void Unload(string assetBundleName, bool unloadAllObjects)
    {
        if (s_AssetBundles.TryGetValue(assetBundleName, out AssetBundleInfo? info))
            Unload(info, unloadAllObjects);
    }

    /// <summary>Leaves a bundle alone that is still being loaded.</summary>
    public static void Unload(AssetBundleInfo info, bool unloadAllObjects)
    {
        lock (_changing)
        {
            if (info.State != AssetBundleLoadState.Loaded)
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
            return s_AssetBundles.TryGetValue(assetBundleName, out AssetBundleInfo? info) && LoadAssetBundleInternal(info, takesOver: true) && LoadAllDependencies(info, takesOver: true)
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

        bundle?.Unload(true); // somebody could not wait, see LoadNow
    }

    private static async Task<object?> LoadAsset(AssetBundleInfo info, string assetName, Type type)
    {
        await info.Load;
        foreach (string name in info.Details.Dependencies)
        {
            // Asked for again: somebody may have unloaded it since.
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
            if (needed.State != AssetBundleLoadState.Loaded && !(LoadAssetBundleInternal(needed, takesOver) && LoadAllDependencies(needed, takesOver)))
                return false;
        }

        return true;
    }
}
