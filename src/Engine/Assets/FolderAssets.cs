namespace Zentor.Engine;

/// <summary>All packed content at once, without manifest or downloads: for tests, tools and single windows.</summary>
public sealed class FolderAssets : IAssetSource, IDisposable
{
    private readonly Dictionary<string, Bundle> _bundles = [];
    private readonly Bundle? _builtIn;

    public FolderAssets(string folder)
    {
        _builtIn = Bundle.Open(Path.Combine(folder, ContentFolder.BuiltIn));
        foreach (string file in Directory.EnumerateFiles(Path.Combine(folder, "assets")))
        {
            if (Bundle.Open(file) is { } bundle && !_bundles.TryAdd(bundle.Name, bundle))
                bundle.Dispose();
        }
    }

    public IReadOnlyCollection<Bundle> Bundles => _bundles.Values;

    /// <summary>Without a "/" the asset lies in the bundle "default". What no bundle has may be built in.</summary>
    public object? Find(Type type, string path)
    {
        int end = path.LastIndexOf('/');
        (string bundle, string name) = end < 1 ? ("default", path) : (path[..end], path[(end + 1)..]);
        return _bundles.GetValueOrDefault(bundle)?.Find(type, name) ?? _builtIn?.Find(type, path);
    }

    public void Dispose()
    {
        foreach (Bundle bundle in _bundles.Values)
            bundle.Dispose();
        _builtIn?.Dispose();
    }
}
