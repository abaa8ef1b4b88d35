using Quorvane.AssetBundles.Protobuf;

namespace Zentor.Game.Services;

/// <summary>A bundle to download.</summary>
public readonly record struct PullInfo(string Hash, string CheckCode, uint SizeBytes);

/// <summary>What a content server has that this device lacks.</summary>
/// <param name="url">Of the server's folder for this build.</param>
/// <param name="manifest">Null when there is no server to ask.</param>
/// <param name="totalSize">In bytes; 0 means that nothing waits.</param>
/// <param name="reloadRequired">Nothing waits, but the server's manifest is new: <see cref="AssetBundleLoader.TryReload"/> takes it over.</param>
public sealed record RespositoryPullInfo(string url, BundleManifest? manifest, IReadOnlyList<PullInfo> pullList, long totalSize, bool reloadRequired);
