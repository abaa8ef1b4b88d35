using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>Gives templates and components their sprites, sounds and meshes out of the game's bundles.</summary>
public sealed class BundleAssets : IAssetSource
{
    public object? Find(Type type, string path)
    {
        if (AssetBundleLoader.SimulateLoader != null)
            return ResourceTools.Get(type, path);
        string name = path;
        string bundle = ResourceBundle.SplitPathName(ref name);
        return AssetBundleLoader.LoadNow(bundle)?.Find(type, name) ?? BuiltInResources.Load(type, path);
    }
}
