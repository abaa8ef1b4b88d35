using Zentor.Core;

namespace Zentor.Game.App;

/// <summary>Loads the content records and gives access to them.</summary>
public sealed class ZContentManager : IMonoSingleton<ZContentManager>
{
    private const string Bundle = "module/contentcollection", Asset = "ContentCollection";

    private static readonly ZContentCollection _none = new();

    private ZContentCollection? _contentCollections;

    /// <summary>The content records. Before they are loaded, everything has its default.</summary>
    public static ZContentCollection Assets
    {
        get => HasInstance() ? Instance!._contentCollections ?? _none : _none;
        set => Instance!._contentCollections = value;
    }

    /// <summary>Loads the records ahead. Any thread can call it.</summary>
    internal static void ReadAhead() => AssetBundleLoader.LoadAsset(Bundle, Asset, typeof(ZContentCollection));

    public async Task LoadContent()
    {
        _contentCollections = await AssetBundleLoader.LoadAssetAsync(Bundle, Asset, typeof(ZContentCollection)) as ZContentCollection;
        if (_contentCollections == null)
            Log.Error("==== not content");
    }
}
