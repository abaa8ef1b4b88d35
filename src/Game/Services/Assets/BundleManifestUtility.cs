using System.Globalization;
using Google.Protobuf;
using Quorvane.AssetBundles.Protobuf;
using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>Reads and writes the three manifests: the package's, the last download's, and the server's.</summary>
public static class BundleManifestUtility
{
    private static Package _package = new(null, null);
    private static BundleManifest? _CachedManifest;
    private static string? _cachedFrom; // its file: another data folder has another one

    private sealed record Package(TextAsset? Source, BundleManifest? Manifest);

    /// <summary>The manifest of the program's package; null when there is none.</summary>
    public static BundleManifest? PackageManifest
    {
        get
        {
            TextAsset? source = BuiltInResources.Load<TextAsset>(AssetBundleLoader.BuiltinManifestResourcePath);
            Package package = _package; // read once: the local servers use it on other threads while the game starts
            if (source != package.Source)
                _package = package = new Package(source, source == null ? null : Parse(source.Bytes));
            return package.Manifest;
        }
    }

    /// <summary>Id of this build of program and content. A server's manifest must have the same.</summary>
    public static string BuildGUID => PackageManifest?.BuildGUID ?? "";

    public static string RemoteManifestFilename => BuildGUID + AssetBundleLoader.RemoteManifestFileExtension;

    public static string PlatformName => Device.Platform;

    /// <summary>Two digits for each part: 1.2.3 is 10203.</summary>
    public static string Version => Device.Version.Split('.')
        .Aggregate(0L, (sum, part) => sum * 100 + int.Parse(part, CultureInfo.InvariantCulture)).ToString(CultureInfo.InvariantCulture);

    private static string CachedFile => Path.Combine(AssetBundleLoader.CachePath, AssetBundleLoader.ManifestFile);

    public static string BuildURL(string baseUrl, string versionSuffix) => $"{baseUrl}/{Version}{versionSuffix}/{PlatformName}/";

    /// <summary>False when there is no manifest. Throws when it can't be read.</summary>
    public static bool TryGetCache(out BundleManifest? manifest)
    {
        if (_cachedFrom != CachedFile)
            _CachedManifest = null;
        if (_CachedManifest == null && File.Exists(CachedFile))
        {
            _CachedManifest = Parse(File.ReadAllBytes(CachedFile));
            _cachedFrom = CachedFile;
        }

        manifest = _CachedManifest;
        return manifest != null;
    }

    /// <summary>Writes the manifest. The file is replaced as a whole, so that a crash leaves the old or the new one.</summary>
    public static void SaveCache(BundleManifest manifest)
    {
        string temporary = CachedFile + ".tmp";
        using (FileStream stream = File.Create(temporary))
        {
            manifest.WriteTo(stream);
            stream.Flush(flushToDisk: true);
        }

        File.Move(temporary, CachedFile, overwrite: true);
        _CachedManifest = manifest.Clone();
        _cachedFrom = CachedFile;
    }

    public static void RemoveCache()
    {
        _CachedManifest = null;
        if (File.Exists(CachedFile))
            File.Delete(CachedFile);
    }

    public static bool CacheBundleExists(string hash) => File.Exists(Path.Combine(AssetBundleLoader.CachePath, hash));

    public static bool PackageBundleExists(string identifier, string hash) =>
        PackageManifest is { } package && package.Bundles.TryGetValue(identifier, out BundleDetails? details) && details.Hash == hash;

    public static AssetBundleLocation GetBundleLocation(string identifier, string hash) =>
        PackageBundleExists(identifier, hash) ? AssetBundleLocation.Package
        : CacheBundleExists(hash) ? AssetBundleLocation.Cache
        : AssetBundleLocation.None;

    /// <summary>Downloads a content server's manifest for this build.</summary>
    /// <param name="url">From <see cref="BuildURL"/>.</param>
    public static IAsyncOperation<BundleManifest> GetAsync(string url) => Async.ToAsync(Get(url));

    private static async Task<BundleManifest> Get(string url)
    {
        using WebRequest request = WebRequest.Get(url + RemoteManifestFilename);
        await request.Send();
        AssetBundleLoader.ThrowIfFailed(request);
        return Parse(request.Body);
    }

    private static BundleManifest Parse(byte[] bytes)
    {
        BundleManifest manifest = BundleManifest.Parser.ParseFrom(bytes);
        // The hashes become file names in the download folder, so a server must not choose them freely.
        foreach ((string name, BundleDetails details) in manifest.Bundles)
            if (details.Hash is "" or AssetBundleLoader.ManifestFile
                || !details.Hash.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_'))
            {
                throw new AssetBundleLoaderException($"The bundle '{name}' has the hash '{details.Hash}', which cannot name a file");
            }

        return manifest;
    }
}
