namespace Zentor.Engine;

/// <summary>Finds loaded content by its path: what stands before the last "/" is the bundle, what follows the asset.</summary>
public interface IAssetSource
{
    /// <summary>
    /// The asset if there is one of that name and type. Names are looked up in an index, never joined to a path of files.
    /// </summary>
    object? Find(Type type, string path);
}

/// <summary>Where templates and components get sprites, texts, meshes, sounds and other templates.</summary>
public static class Assets
{
    public static IAssetSource? Source { get; set; }

    public static T? Find<T>(string path) where T : class => Source?.Find(typeof(T), path) as T;
}
