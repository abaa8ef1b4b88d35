using Zentor.Engine;

namespace Zentor.Game.App;

public static class ZentorDocumentExtensions
{
    extension(ZentorDocument)
    {
        /// <summary>Loads the design data out of the game's bundles. Throws when there are none: nothing works without.</summary>
        public static async Task ReloadAsync()
        {
            TextAsset document = await ResourceBundle.LoadAsync<TextAsset>("default/ZentorDocument") ??
                throw new AssetBundleLoaderException("The content has no design data");
            await ZentorDocument.LoadAsync(document.Bytes);
            document.ForgetBytes();
        }
    }
}
