namespace Zentor.Game.Services;

/// <summary>Stands in for all bundles: tools and tests show single windows without manifest or download.</summary>
public interface IAssetBundleSimulateLoader
{
    object? LoadAsset(string assetBundleName, string assetName, Type type);

    IAsyncOperation<object> LoadAssetAsync(string assetBundleName, string assetName, Type type);
}
