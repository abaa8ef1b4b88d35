using Zentor.Engine;

namespace Zentor.Game.Services;

/// <summary>
/// Loads assets by one path: what stands before the last "/" is the bundle, what follows the asset. Without a bundle it
/// is "default". Asked for a component, it gives that of the template.
/// </summary>
public static class ResourceBundle
{
    public const string DefaultAssetBundleName = "default";

    public static object? Load(string assetName, Type type)
    {
        string bundle = SplitPathName(ref assetName);
        return IsComponent(type)
            ? ComponentOf(AssetBundleLoader.LoadAsset(bundle, assetName, typeof(SceneObject)), type)
            : AssetBundleLoader.LoadAsset(bundle, assetName, type);
    }

    public static T? Load<T>(string assetName) where T : class => Load(assetName, typeof(T)) as T;

    public static IAsyncOperation<object> LoadAsync(string assetName, Type type)
    {
        string bundle = SplitPathName(ref assetName);
        return IsComponent(type)
            ? Async.Map(AssetBundleLoader.LoadAssetAsync(bundle, assetName, typeof(SceneObject)), loaded => ComponentOf(loaded, type))
            : AssetBundleLoader.LoadAssetAsync(bundle, assetName, type);
    }

    public static IAsyncOperation<T> LoadAsync<T>(string assetName) where T : class =>
        Async.Map(LoadAsync(assetName, typeof(T)), loaded => loaded as T);

    /// <summary>Leaves the asset's name and gives the bundle's.</summary>
    internal static string SplitPathName(ref string assetName)
    {
        int end = assetName.LastIndexOf('/');
        if (end < 1)
            return DefaultAssetBundleName;
        string bundle = assetName[..end];
        assetName = assetName[(end + 1)..];
        return bundle;
    }

    private static bool IsComponent(Type type) => type.IsAssignableTo(typeof(Component));

    private static object? ComponentOf(object? loaded, Type type) =>
        loaded is SceneObject { IsDestroyed: false } template ? template.Components.FirstOrDefault(type.IsInstanceOfType) : null;
}
