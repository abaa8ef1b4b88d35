/*
 * Shows the account's name, number and helmet, and leads to the windows that move the account to
 * or from another machine. Where moving goes by folder, the code's part is hidden on opening and
 * TellFolder is asked before a code window is opened. Signing out removes what this machine has
 * stored about the player and then restarts the game.
 */
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

/// <summary>The player's licence: who they are, and how they move to another machine.</summary>
public sealed class UIOptionAccountWindow : UIGenericWindow
{
    /// <summary>Preferences by which this machine knows the player, beside the device's code.</summary>
    private static readonly string[] _identity = ["Social.Last.Auth.Type", "Social.Last.Auth.ID"];

    internal const int Copied = 800720004;
    private const int SignOut = 800001070, SignOutQuestion = 800001071, GuestSignOutQuestion = 800001072;

    [FromTemplate] private readonly UIText _name = null!;
    [FromTemplate] private readonly UIText _textID = null!;
    [FromTemplate] private readonly UIImage _helmet = null!;
    [FromTemplate] private readonly SceneObject _code = null!;

    protected override void OnOpening()
    {
        _code.SetActive(!Moving.IsByFolder);
        if (ZClient.Account is not { } account)
            return;
        (_name.Text, _textID.Text) = (account.PlayerName, "#" + account.ShowID);
        ZUtility.SetCachedSprite(_helmet, ZContentManager.Assets.GetHelmet(account.ImageIndex).HeadImageAddr, false).Forget();
    }

    /// <summary>The player's number, for whoever asks for it.</summary>
    [BoundInTemplate]
    public void ButtonCopyOnClick() => Copy(_textID.Text);

    /// <summary>
    /// Also used by the window that shows the transfer code, so that both copies are confirmed with
    /// the same message.
    /// </summary>
    internal static void Copy(string text)
    {
        Clipboard.Copy(text);
        ZUtility.ShowFloatingWindow(LocalizationManager.Get(Copied), showIcon: false);
    }

    [BoundInTemplate]
    public void ButtonDataTransmissionOnClick()
    {
        if (!Moving.TellFolder())
            ZUtility.Open<UIOptionAccountDataTransmissionGenerateWindow>();
    }

    [BoundInTemplate]
    public void ButtonDataInheritOnClick() => ZUtility.Open<UIOptionAccountDataInheritWindow>();

    /// <summary>Asks a second time when there would be no way back.</summary>
    [BoundInTemplate]
    public async Task OnSocialLogout()
    {
        // The && binds before the ||. A player with a social sign-in answers one question, a guest
        // two, and a single no ends it with nothing removed.
        if (!await ZUtility.Ask(SignOut, SignOutQuestion) || !QvSocialAuth.Authenticated && !await ZUtility.Ask(SignOut, GuestSignOutQuestion, danger: true))
            return;
        // Preferences, device code and identity keys all go before the restart, so that the game
        // doesn't start again with them.
        ZDataCache.ClearPrefs();
        DeviceCode.Drop();
        foreach (string key in _identity)
            SaveManager.DeleteKey(key);
        ZUtility.RestartGame();
    }
}
