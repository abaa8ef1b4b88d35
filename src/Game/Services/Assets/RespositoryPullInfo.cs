using Quorvane.AssetBundles.Protobuf;

namespace Zentor.Game.Services;

/// <summary>A bundle to download.</summary>
public readonly record struct PullInfo(string Hash, string CheckCode, uint SizeBytes);

/// <summary>The bundles that a content server has and this device lacks.</summary>
/// <param name="url">Address of the server's folder for this build.</param>
/// <param name="manifest">The server's manifest; null when there is no server.</param>
/// <param name="totalSize">Bytes to download; 0 for nothing.</param>
/// <param name="reloadRequired">True when nothing must be downloaded but the manifest is new: <see cref="AssetBundleLoader.TryReload"/>
/// then uses it.</param>
public sealed record RespositoryPullInfo(
    string url, BundleManifest? manifest, IReadOnlyList<PullInfo> pullList, long totalSize, bool reloadRequired);
