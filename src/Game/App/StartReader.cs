using Zentor.Design;
using Zentor.Engine;

namespace Zentor.Game.App;

/// <summary>
/// Reads the first assets on other threads while the first picture is drawn. The bundles keep them until <see cref="ZModuleCoordinator"/>
/// asks for them. An error here is ignored: it occurs again there and is reported.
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

    /// <summary>
    /// The design data that was read ahead. Null when it wasn't read, or was taken already, so that a restart reads it again.
    /// </summary>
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
