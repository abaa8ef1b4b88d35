namespace Zentor.Game.Services;

/// <summary>
/// Loads assets by a path: "bundle/asset". The bundle's name can contain "/"; without one it is "default". Windows, pages and other objects
/// are loaded as their <see cref="Engine.Template"/>.
/// </summary>
public static class ResourceBundle
{
    public const string DefaultAssetBundleName = "default";

    public static object? Load(string assetName, Type type)
    {
        string bundle = SplitPathName(ref assetName);
        return AssetBundleLoader.LoadAsset(bundle, assetName, type);
    }

    public static T? Load<T>(string assetName) where T : class => Load(assetName, typeof(T)) as T;

    public static IAsyncOperation<object> LoadAsync(string assetName, Type type)
    {
        string bundle = SplitPathName(ref assetName);
        return AssetBundleLoader.LoadAssetAsync(bundle, assetName, type);
    }

    public static IAsyncOperation<T> LoadAsync<T>(string assetName) where T : class =>
        Async.Map(LoadAsync(assetName, typeof(T)), loaded => loaded as T);

    /// <summary>Returns the bundle's name and leaves the asset's name in <paramref name="assetName"/>.</summary>
    internal static string SplitPathName(ref string assetName)
    {
        int end = assetName.LastIndexOf('/');
        if (end < 1)
            return DefaultAssetBundleName;
        string bundle = assetName[..end];
        assetName = assetName[(end + 1)..];
        return bundle;
    }
}
