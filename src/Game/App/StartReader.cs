using Zentor.Design;
using Zentor.Engine;

namespace Zentor.Game.App;

/// <summary>
/// Reads on other threads, while the first picture is drawn, what the coordinator will ask for one after another. The bundles
/// keep it until then. What fails here fails again where somebody hears of it.
/// </summary>
internal static class StartReader
{
    private static Task<AllDataSheet?>? _document;

    public static void Begin()
    {
        Task.Run(() => AllDataSheetReflection.Descriptor);
        _document = Task.Run(ReadDocument);
        Task.Run(ZContentManager.ReadAhead);
        Task.Run(() => ResourceBundle.Load<SoundClip>(ZModuleCoordinator.TitleMusic));
        Task.Run(() =>
        {
            foreach (string template in (ReadOnlySpan<string>)["default/MainModulePanel", "scene/Title001", "mod/Login"])
                ResourceBundle.Load<Template>(template)?.Prepare();
        });
    }

    /// <summary>Null when the design data weren't read ahead, or were taken already: whoever asks again wants them anew.</summary>
    public static Task<AllDataSheet?>? TakeDocument() => Interlocked.Exchange(ref _document, null);

    private static AllDataSheet? ReadDocument()
    {
        if (ResourceBundle.Load<TextAsset>(ZentorDocumentExtensions.Asset) is not { } asset)
            return null;
        AllDataSheet document = ZentorDocument.Read(asset.Bytes);
        asset.ForgetBytes();
        return document;
    }
}
