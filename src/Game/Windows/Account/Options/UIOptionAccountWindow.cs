/*
 * Fills the account window when it opens and leads to the windows that move the account. OnOpening
 * first sets what doesn't need the account, then name, number and helmet if an account is loaded.
 * The transfer button asks MoveByFolder first: if that shows the folder, the window that requests
 * a code isn't opened.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The player's account: name and number, outside accounts, and the transfer to another device.</summary>
public sealed partial class UIOptionAccountWindow : UIGenericWindow
{
    internal const int Copied = ZDefine.LOCALIZATION_OPTION_ACCOUNT_COPIED_TO_CLIPBOARD;

    [FromTemplate] private readonly UIText _name = null!;
    [FromTemplate] private readonly UIText _textID = null!;
    [FromTemplate] private readonly UIImage _helmet = null!;
    [FromTemplate] private readonly SceneObject _code = null!;
    [FromTemplate] private readonly UIText _textSubscriptionStatus = null!;

    protected override void OnOpening()
    {
        _code.SetActive(!MoveByFolder.IsByFolder);
        UpdateAccountBindingPanel();
        // Without an account the texts and the picture keep what they had, but the panel above is
        // up to date.
        if (ZClient.Account is not { } account)
            return;
        _name.Text = account.PlayerName;
        // ButtonCopyOnClick copies this text as it stands, so the clipboard gets the # as well.
        _textID.Text = "#" + account.ShowID;
        ZUtility.SetCachedSprite(_helmet, ZContentManager.Assets.GetHelmet(account.ImageIndex).HeadImageAddr, false).Forget();
    }

    /// <summary>Copies the player's number, for support.</summary>
    [BoundInTemplate]
    public void ButtonCopyOnClick() => Copy(_textID.Text);

    /// <summary>
    /// Static, because the window with the transfer code uses it too, with the same message.
    /// </summary>
    internal static void Copy(string text)
    {
        Clipboard.Copy(text);
        ZUtility.ShowFloatingWindow(LocalizationManager.Get(Copied), showIcon: true);
    }

    [BoundInTemplate]
    public void ButtonDataTransmissionOnClick()
    {
        if (!MoveByFolder.TellFolder())
            ZUtility.Open<UIOptionAccountDataTransmissionGenerateWindow>();
    }

    [BoundInTemplate]
    public void ButtonDataInheritOnClick() => ZUtility.Open<UIOptionAccountDataInheritWindow>();

    /// <summary>There are no subscriptions yet. Whatever the player has copied, such as a receipt, is shown as the status.</summary>
    [BoundInTemplate]
    public void ButtoSubscribedOnClick()
    {
        UIOptionWindow.TellComingSoon();
        _textSubscriptionStatus.Text = Clipboard.Paste();
    }

    [BoundInTemplate]
    public void ButtonAccountBindingOnClick() => UIOptionWindow.TellComingSoon();
}
