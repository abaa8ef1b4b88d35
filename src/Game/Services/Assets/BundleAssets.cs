using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>Loads sprites, sounds and meshes from the game's bundles for the engine's templates and components.</summary>
public sealed class BundleAssets : IAssetSource
{
    public object? Find(Type type, string path) => ResourceTools.Get(type, path);
}
