using Quorvane.Addressables.Protobuf;
using Zentor.Core;
using Zentor.Engine;
using Table = Quorvane.Addressables.Protobuf.Addressables;

namespace Zentor.Game.Services;

/// <summary>Loads the assets that content names by an id. The table of ids is read with the first request.</summary>
public static class Addressables
{
    private static bool _asked;
    private static Table? _addressablesInfo;

    public static RuntimeAddressableConfiguration? Configuration =>
        Services.Configuration.ResolveConfiguration<RuntimeAddressableConfiguration>();

    /// <summary>The table of ids; null when none could be loaded.</summary>
    public static Table? AddressablesInfo
    {
        get
        {
            if (!_asked)
                Reload();
            return _addressablesInfo;
        }
    }

    /// <summary>Reads the table again. The old one stays when none is found. A damaged one throws.</summary>
    public static void Reload()
    {
        _asked = true;
        if (Configuration is { } place)
            Take(AssetBundleLoader.LoadAsset(place.AddressablesBundle, place.AddressablesAssetName, typeof(TextAsset)));
    }

    /// <summary>Called when the content has changed: the table is read again with the next request.</summary>
    internal static void Forget() => _asked = false;

    public static IAsyncOperation ReloadAsync()
    {
        _asked = true;
        return Configuration is { } place
            ? AssetBundleLoader.LoadAssetAsync(place.AddressablesBundle, place.AddressablesAssetName, typeof(TextAsset)).Then(Take)
            : Async.Completed;
    }

    public static AddressableAsset? GetAddressableInfo(string guid) => AddressablesInfo?.GuidMap.GetValueOrDefault(guid);

    /// <summary>Completes without a result when no asset has that id.</summary>
    public static IAsyncOperation<object> LoadAssetAsync(string guid, Type type)
    {
        if (AddressablesInfo is not { } table)
            return Async.FromError<object>(new InvalidOperationException("[Addressables] table not exists"));
        if (!table.GuidMap.TryGetValue(guid, out AddressableAsset? entry)
            || entry.BundleIndex < 0 || entry.BundleIndex >= table.BundleNames.Count)
        {
            Log.Error($"[Addressables] Unable to find guid [{guid}]({type.FullName})");
            return Async.FromResult<object>(null);
        }

        string bundle = table.BundleNames[(int)entry.BundleIndex];
        return entry.AssetType == AddressableAssetType.SpriteAtlas && type.IsAssignableFrom(typeof(Sprite))
            ? Async.Map(AssetBundleLoader.LoadAssetAsync(bundle, entry.AssetName, typeof(SpriteAtlas)),
                loaded => (object?)(loaded as SpriteAtlas)?.Find(entry.SubAssetName))
            : AssetBundleLoader.LoadAssetAsync(bundle, entry.AssetName, type);
    }

    private static void Take(object? loaded)
    {
        if (loaded is TextAsset asset)
            _addressablesInfo = Table.Parser.ParseFrom(asset.Bytes);
    }
}
