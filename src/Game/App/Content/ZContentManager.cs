using Zentor.Core;

namespace Zentor.Game.App;

/// <summary>Loads the records that say how things are shown, and gives them to everybody.</summary>
public sealed class ZContentManager : IMonoSingleton<ZContentManager>
{
    private const string Bundle = "module/contentcollection", Asset = "ContentCollection";

    private static readonly ZContentCollection _none = new();

    private ZContentCollection? _contentCollections;

    /// <summary>Before it is loaded everything is shown by its default.</summary>
    public static ZContentCollection Assets
    {
        get => HasInstance() ? Instance!._contentCollections ?? _none : _none;
        set => Instance!._contentCollections = value;
    }

    /// <summary>Any thread may.</summary>
    internal static void ReadAhead() => AssetBundleLoader.LoadAsset(Bundle, Asset, typeof(ZContentCollection));

    public async Task LoadContent()
    {
        _contentCollections = await AssetBundleLoader.LoadAssetAsync(Bundle, Asset, typeof(ZContentCollection)) as ZContentCollection;
        if (_contentCollections == null)
            Log.Error("==== not content");
    }
}
