using Zentor.Design;
using Zentor.Engine;

namespace Zentor.Play;

/// <summary>
/// The packed content without client and servers: bundles, styles, fonts, design data and texts. Enough for single
/// windows, tools and tests.
/// </summary>
public sealed class LocalContent : IDisposable
{
    private readonly FolderAssets _assets = new(ContentFolder.Find());

    /// <param name="language">"en_us", "zh_cn" or "zh_tw".</param>
    public LocalContent(string language = "en_us")
    {
        ComponentTypes.Add(typeof(LocalContent).Assembly);
        ComponentTypes.Add(typeof(Game.Program).Assembly);
        AssetReaders.AddFrom(typeof(Game.Program).Assembly);
        Assets.Source = _assets;
        Fonts.Language = language;
        Styles.Load(_assets.Bundles.SelectMany(bundle =>
            bundle.Entries.Where(entry => entry.Kind == "styles").Select(entry => $"{bundle.Name}/{entry.Name}")));
        if (Assets.Find<TextAsset>("default/ZentorDocument") is { } document)
            ZentorDocument.Instance = AllDataSheet.Parser.ParseFrom(document.Bytes);
        Texts.Source = id =>
            ZentorDocument.Instance?.StringTable.GetValueOrDefault(id) is not { } text ? null : text.In(Fonts.Language) ?? text.EnUs;
    }

    /// <summary>All that a bundle has.</summary>
    public IEnumerable<string> NamesOf(string bundle) =>
        _assets.Bundles.Where(one => one.Name == bundle).SelectMany(one => one.Entries).Select(entry => entry.Name);

    public void Dispose()
    {
        Texts.Source = null;
        Assets.Source = null;
        _assets.Dispose();
    }
}
