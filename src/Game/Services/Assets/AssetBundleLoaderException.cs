namespace Zentor.Game.Services;

/// <summary>A fault in a manifest, a bundle or a download.</summary>
public sealed class AssetBundleLoaderException(string message) : Exception(message);
