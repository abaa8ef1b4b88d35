using System.Globalization;
using Zentor.Game.App;
using Zentor.Game.Ui;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    private const float BytesOfMegabyte = 1 << 20;

    /// <summary>
    /// Checks for new content. True when the caller must stop, because the game changes to the download or restarts. Throws when the
    /// content server doesn't answer.
    /// </summary>
    public static async Task<bool> WillDownloadContent()
    {
        RespositoryPullInfo info = await ZContentPipeline.GetPullInfoAsync();
        if (info.totalSize > 0)
        {
            string size = (info.totalSize / BytesOfMegabyte).ToString("F2", CultureInfo.InvariantCulture);
            string question = LocalizationManager.Format(ZDefine.LOCALIZATION_DOWNLOAD_FOUND_CONTENT, size);
            MessageBox.UserSelection answer = await MessageBox.Instance!.Show(
                LocalizationManager.Get(ZDefine.LOCALIZATION_DOWNLOAD_FOUND_TITLE), question,
                MessageBox.SelectionMode.Yes_No, MessageBox.SpriteType.Warning);
            if (answer == MessageBox.UserSelection.Yes)
                ModuleManager.Instance!.LoadModule(ZDefine.MODULE_PULLCONTENT);
            else
                RestartGame();
            return true;
        }

        if (!info.reloadRequired || AssetBundleLoader.TryReload())
            return false;
        RestartGame();
        return true;
    }
}
