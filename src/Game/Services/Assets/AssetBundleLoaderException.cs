namespace Zentor.Game.Services;

/// <summary>What went wrong with a manifest, a bundle or a download.</summary>
public sealed class AssetBundleLoaderException(string message) : Exception(message);
