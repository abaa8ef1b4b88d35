using Zentor.Engine;
using Zentor.Game.Services;

namespace Zentor.Workbench.Battles;

/// <summary>Gives the game's own loaders the packed content, without manifest or download.</summary>
internal sealed class PackedAssets(IAssetSource packed) : IAssetBundleSimulateLoader
{
    public object? LoadAsset(string assetBundleName, string assetName, Type type) => packed.Find(type, $"{assetBundleName}/{assetName}");

    public IAsyncOperation<object> LoadAssetAsync(string assetBundleName, string assetName, Type type) =>
        Async.ToAsync(Task.FromResult(LoadAsset(assetBundleName, assetName, type)!));
}
