using Zentor.Engine;

namespace Zentor.Game.BattleView;

/// <summary>Holds the bundle that the fog takes its materials from. Content without fog has none.</summary>
public static class FogFactory
{
    private const string BundleName = "dynfog";

    public static Bundle? FogBundle { get; private set; }

    public static async Task ReloadAsync()
    {
        if (AssetBundleLoader.LoadAssetBundleAsync(BundleName) is not { } info)
            return;
        await Wait.While(() => info.State == AssetBundleLoadState.Loading);
        if (info.State == AssetBundleLoadState.Loaded)
            FogBundle = info.Instance;
    }
}
