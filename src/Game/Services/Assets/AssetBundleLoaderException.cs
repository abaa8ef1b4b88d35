namespace Zentor.Game.Services;

/// <summary>A fault in a manifest, a bundle or a download.</summary>
/// <param name="status">The HTTP status with which a server has refused; 0 for other faults.</param>
public sealed class AssetBundleLoaderException(string message, int status = 0) : Exception(message)
{
    public int Status { get; } = status;
}
