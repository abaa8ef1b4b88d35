using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>
/// Explains how to move the account to another device when the program runs the servers itself. There are no transfer codes then, but
/// everything is in one folder.
/// </summary>
internal static class MoveByFolder
{
    private const int Title = 810710047, Folder = 810710042, CopyPath = 810710043;

    public static bool IsByFolder => Configuration.ResolveConfiguration<ServerConfiguration>()?.Hosts.RunHere == true;

    /// <summary>Shows the folder's path.</summary>
    /// <returns>False when transfer codes can be used instead.</returns>
    public static bool TellFolder()
    {
        if (!IsByFolder)
            return false;
        ZUtility.ShowMessageWindow(new UIMessageWindow.MessageCmd
        {
            ButtonMode = UIMessageWindow.ButtonMode.YesNo,
            Title = LocalizationManager.Get(Title),
            Msg = LocalizationManager.Format(Folder, Device.DataFolder),
            ConfirmBtnText = LocalizationManager.Get(CopyPath),
            CancelBtnText = LocalizationManager.Get(ZDefine.LOCALIZATION_CLOSE),
            DoneText = LocalizationManager.Get(UIOptionAccountWindow.Copied),
            ActionConfirm = static () => Clipboard.Copy(Device.DataFolder),
        });
        return true;
    }
}
