using Zentor.Engine;

namespace Zentor.Game.App;

public static class ZentorDocumentExtensions
{
    internal const string Asset = "default/ZentorDocument";

    extension(ZentorDocument)
    {
        /// <summary>Loads the design data from the game's bundles. Throws when there is none, because nothing works without it.</summary>
        public static async Task ReloadAsync()
        {
            if (StartReader.TakeDocument() is { } readAhead && await readAhead is { } ready)
            {
                ZentorDocument.Instance = ready;
                return;
            }

            TextAsset document = await ResourceBundle.LoadAsync<TextAsset>(Asset)
                ?? throw new AssetBundleLoaderException("The content has no design data");
            await ZentorDocument.LoadAsync(document.Bytes);
            document.ForgetBytes();
        }
    }
}
