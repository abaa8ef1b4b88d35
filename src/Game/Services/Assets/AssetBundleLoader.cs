using System.Collections.Concurrent;
using Quorvane.AssetBundles.Protobuf;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>
/// Loads and unloads the game's bundles. A bundle is loaded with its dependencies and stays until it is unloaded. Only for the main thread,
/// except what templates need: they are read in the background.
/// </summary>
public static partial class AssetBundleLoader
{
    public const string ManifestFile = "manifest";
    public const string RemoteManifestFileExtension = ".manifest";
    public const string CacheFolderName = "assets";
    public const string BuiltinManifestResourcePath = "BuiltInAssetsManifest";

    private static readonly ConcurrentDictionary<string, AssetBundleInfo> s_AssetBundles = [];

    /// <summary>Held while the state of a bundle changes.</summary>
    private static readonly Lock _changing = new();

    public static IAssetBundleSimulateLoader? SimulateLoader { get; set; }

    /// <summary>Folder of the downloaded bundles.</summary>
    public static string CachePath => Path.Combine(Device.DataFolder, CacheFolderName);

    public static string PackageCachePath => Path.Combine(Device.PackageFolder, CacheFolderName);

    /// <summary>True when at least one bundle comes from a content server instead of the program's package.</summary>
    public static bool HasDownloads => s_AssetBundles.Values.Any(info => info.Location == AssetBundleLocation.Cache);

    /// <summary>
    /// Reads the manifest of the last download, or the package's when the download is incomplete or belongs to another build.
    /// </summary>
    public static void Initialize()
    {
        if (SimulateLoader != null)
            return;
        Addressables.Forget();
        if (ReadCachedManifest() is not { } manifest)
        {
            RestoreFactory();
            return;
        }

        Log.Info("[AssetBundleLoader] unload all ...");
        UnloadAll(false);
        s_AssetBundles.Clear();
        Log.Info("[AssetBundleLoader] build bundle info set ...");
        foreach ((string name, BundleDetails details) in manifest.Bundles)
        {
            AssetBundleLocation location = Locate(name, details);
            if (location == AssetBundleLocation.None)
            {
                Log.Error($"[AssetBundleLoader] cannot locate bundle '{name}' ({details.Hash})");
                RestoreFactory();
                return;
            }

            s_AssetBundles[name] = new AssetBundleInfo(name, location, details);
        }
    }

    /// <summary>Goes back to the package's bundles. Downloaded files stay, only their manifest is deleted.</summary>
    public static void RestoreFactory()
    {
        if (SimulateLoader != null)
            return;
        Log.Info("[AssetBundleLoader] reset factory ...");
        Log.Info("[AssetBundleLoader] unload all ...");
        UnloadAll(false);
        try
        {
            Log.Info("[AssetBundleLoader] remove manifest file ...");
            BundleManifestUtility.RemoveCache();
            Log.Info("[AssetBundleLoader] create cache folder ...");
            Directory.CreateDirectory(CachePath);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"[AssetBundleLoader] {error.Message}"); // downloads won't work, but the package is complete
        }

        Log.Info("[AssetBundleLoader] resolve manifest in package ...");
        s_AssetBundles.Clear();
        if (BundleManifestUtility.PackageManifest is not { } package)
            throw new AssetBundleLoaderException($"{Device.PackageFolder} has no {BuiltinManifestResourcePath}");
        foreach ((string name, BundleDetails details) in package.Bundles)
            s_AssetBundles[name] = new AssetBundleInfo(name, AssetBundleLocation.Package, details);
        Log.Info("[AssetBundleLoader] restore factory completed!");
    }

    /// <summary>
    /// Called when something doesn't load. Deletes damaged downloads, so that they are downloaded again, and goes back to the package's
    /// bundles.
    /// </summary>
    public static void Repair()
    {
        if (SimulateLoader != null)
            return;
        UnloadAll(false);
        BuiltInResources.Forget();
        try
        {
            foreach (BundleDetails details in ReadCachedManifest()?.Bundles.Values ?? Enumerable.Empty<BundleDetails>())
            {
                var file = new FileInfo(Path.Combine(CachePath, details.Hash));
                if (!file.Exists || IsWhole(file, details.CheckCode))
                    continue;
                Log.Error($"[AssetBundleLoader] {file.FullName} is damaged and goes");
                file.Delete();
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"[AssetBundleLoader] {error.Message}");
        }

        RestoreFactory();
    }

    /// <summary>Uses the manifest of a download. False when a loaded bundle has changed: then the game must restart.</summary>
    public static bool TryReload()
    {
        if (SimulateLoader != null)
            return true;
        if (!BundleManifestUtility.TryGetCache(out BundleManifest? manifest))
            return false;
        Addressables.Forget();
        foreach ((string name, BundleDetails details) in manifest!.Bundles)
        {
            if (!s_AssetBundles.TryGetValue(name, out AssetBundleInfo? info))
            {
                s_AssetBundles[name] = new AssetBundleInfo(name, Locate(name, details), details);
            }
            else if (info.Details.Hash != details.Hash)
            {
                if (info.State != AssetBundleLoadState.Unload)
                    return false;
                info.Location = Locate(name, details);
                info.Details = details;
            }
        }

        return true;
    }

    /// <summary>Deletes unfinished downloads and files that the last download's manifest doesn't name.</summary>
    public static void ClearUnusedCache()
    {
        if (!BundleManifestUtility.TryGetCache(out BundleManifest? manifest))
            return;
        HashSet<string> kept = [ManifestFile, .. manifest!.Bundles.Values.Select(details => details.Hash)];
        string[] unused = [.. Directory.EnumerateFiles(CachePath).Where(file => !kept.Contains(Path.GetFileName(file)))];
        try
        {
            foreach (string file in unused)
                File.Delete(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error(error, "[AssetBundleLoader] clear unused cache");
        }
    }

    public static string GetAssetBundlePath(AssetBundleInfo info) => info.Location switch
    {
        AssetBundleLocation.Cache => Path.Combine(CachePath, info.Details.Hash),
        AssetBundleLocation.Package => Path.Combine(PackageCachePath, info.Details.Hash),
        _ => "",
    };

    /// <summary>A download of another size counts as missing, so that it is fetched again: a power cut can leave an empty file.</summary>
    private static AssetBundleLocation Locate(string name, BundleDetails details)
    {
        AssetBundleLocation there = BundleManifestUtility.GetBundleLocation(name, details.Hash);
        bool isWhole = there != AssetBundleLocation.Cache
            || new FileInfo(Path.Combine(CachePath, details.Hash)).Length == details.SizeBytes;
        return isWhole ? there : AssetBundleLocation.None;
    }

    private static BundleManifest? ReadCachedManifest()
    {
        try
        {
            if (!BundleManifestUtility.TryGetCache(out BundleManifest? manifest))
                Log.Info("[AssetBundleLoader] cache not found");
            else if (manifest!.BuildGUID == BundleManifestUtility.BuildGUID)
                return manifest;
            else
                Log.Info("[AssetBundleLoader] cached manifest's guid is not valid");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or AssetBundleLoaderException)
        {
            // This also catches InvalidProtocolBufferException, which is an IOException.
            Log.Error($"[AssetBundleLoader] cached manifest cannot be read: {error.Message}");
        }

        return null;
    }
}
