using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>Gives templates and components their sprites, sounds and meshes out of the game's bundles.</summary>
public sealed class BundleAssets : IAssetSource
{
    public object? Find(Type type, string path) => ResourceTools.Get(type, path);
}
