namespace Zentor.Game.Services;

/// <summary>Replaces the bundles in tools and tests, so that they can show single windows without a manifest or download.</summary>
public interface IAssetBundleSimulateLoader
{
    object? LoadAsset(string assetBundleName, string assetName, Type type);

    IAsyncOperation<object> LoadAssetAsync(string assetBundleName, string assetName, Type type);
}
