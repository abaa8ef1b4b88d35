using System.Collections.Concurrent;
using Quorvane.AssetBundles.Protobuf;
using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>
/// Owns the bundles of the running game: one record for each bundle of the manifest, loaded with the bundles that it
/// needs and kept until it is unloaded. Main thread only, but for what templates need: they are read in the background.
/// </summary>
public static partial class AssetBundleLoader
{
    public const string ManifestFile = "manifest";
    public const string RemoteManifestFileExtension = ".manifest";
    public const string CacheFolderName = "assets";
    public const string BuiltinManifestResourcePath = "BuiltInAssetsManifest";

    private static readonly ConcurrentDictionary<string, AssetBundleInfo> s_AssetBundles = [];

    /// <summary>Held while a record's state changes.</summary>
    private static readonly Lock _changing = new();

    public static IAssetBundleSimulateLoader? SimulateLoader { get; set; }

    /// <summary>Where downloads lie.</summary>
    public static string CachePath => Path.Combine(Device.DataFolder, CacheFolderName);

    public static string PackageCachePath => Path.Combine(Device.PackageFolder, CacheFolderName);

    /// <summary>Whether anything comes from a content server, and not with the program.</summary>
    public static bool HasDownloads => s_AssetBundles.Values.Any(info => info.Location == AssetBundleLocation.Cache);

    /// <summary>Builds the table from the last download, or from the package when the download isn't whole or not for this build.</summary>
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
            AssetBundleLocation location = BundleManifestUtility.GetBundleLocation(name, details.Hash);
            if (location == AssetBundleLocation.None)
            {
                Log.Error($"[AssetBundleLoader] cannot locate bundle '{name}' ({details.Hash})");
                RestoreFactory();
                return;
            }

            s_AssetBundles[name] = new AssetBundleInfo(name, location, details);
        }
    }

    /// <summary>Back to what came with the program. Downloaded files stay, only their manifest goes.</summary>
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
            Log.Error($"[AssetBundleLoader] {error.Message}"); // nothing can be downloaded, but the package is all there
        }

        Log.Info("[AssetBundleLoader] resolve manifest in package ...");
        s_AssetBundles.Clear();
        if (BundleManifestUtility.PackageManifest is not { } package)
            throw new AssetBundleLoaderException($"{Device.PackageFolder} has no {BuiltinManifestResourcePath}");
        foreach ((string name, BundleDetails details) in package.Bundles)
            s_AssetBundles[name] = new AssetBundleInfo(name, AssetBundleLocation.Package, details);
        Log.Info("[AssetBundleLoader] restore factory completed!");
    }

    /// <summary>Something doesn't load. Downloads that are no longer what they were go, so that they are fetched anew, and the package takes over.</summary>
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

    /// <summary>Takes over the manifest of a download. False when a bundle that is in use has changed: then the game must restart.</summary>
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
                s_AssetBundles[name] = new AssetBundleInfo(name, BundleManifestUtility.GetBundleLocation(name, details.Hash), details);
            }
            else if (info.Details.Hash != details.Hash)
            {
                if (info.State != AssetBundleLoadState.Unload)
                    return false;
                info.Location = BundleManifestUtility.GetBundleLocation(name, details.Hash);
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
            // InvalidProtocolBufferException is an IOException.
            Log.Error($"[AssetBundleLoader] cached manifest cannot be read: {error.Message}");
        }

        return null;
    }
}
