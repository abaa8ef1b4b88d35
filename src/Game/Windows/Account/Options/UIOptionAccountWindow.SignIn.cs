/*
 * Handles the outside sign-in of the account window: linking, unlinking, signing out, and the
 * panel that shows the state. The handlers run through OneAtATime, which drops taps while another
 * flow is under way and refreshes the panel when the flow ends, however it ends. The state isn't
 * stored here but read from QvSocialAuth through SignedInWith whenever it is needed. OnOpening
 * also calls UpdateAccountBindingPanel, so the panel is right from the start.
 */
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// The outside account that is bound to the player's. Hidden when no sign-in service is configured.
public sealed partial class UIOptionAccountWindow
{
    private const int
        SignOut = ZDefine.LOCALIZATION_OPTION_ACCOUNT_LOGOUT,
        SignOutQuestion = ZDefine.LOCALIZATION_OPTION_ACCOUNT_LOGOUT_WARNING,
        GuestSignOutQuestion = ZDefine.LOCALIZATION_OPTION_ACCOUNT_LOGOUT_WARNING_GUEST,
        Link = ZDefine.LOCALIZATION_OPTION_ACCOUNT_BINDING,
        LinkQuestion = ZDefine.LOCALIZATION_OPTION_ACCOUNT_BIND_CONFIRM,
        GoOn = ZDefine.LOCALIZATION_OPTION_ACCOUNT_BIND_CONFIRM_BTN,
        NotNow = ZDefine.LOCALIZATION_OPTION_ACCOUNT_BIND_CANCEL_BTN;

    /// <summary>Seconds between the server's answer and the next step.</summary>
    private const double Rest = 0.5;

    /// <summary>Seconds before the second question takes an answer: it comes up where the first one was answered.</summary>
    private const float Reading = 2;

    /// <summary>Preferences that identify the player on this device, besides the device code.</summary>
    private static readonly string[] _identity =
        [ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_AUTHTYPE, ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_SOCIALID];

    [FromTemplate] private readonly SceneObject _socialBindingRoot = null!;
    [FromTemplate] private readonly SceneObject _boundFacebook = null!;
    [FromTemplate] private readonly SceneObject _boundGPGS = null!;
    [FromTemplate] private readonly SceneObject _boundGuest = null!;
    [FromTemplate] private readonly SceneObject _socialUnbindButton = null!;
    [FromTemplate] private readonly SceneObject _socialOptionsRoot = null!;
    [FromTemplate] private readonly SceneObject _loginFacebookBtn = null!;
    [FromTemplate] private readonly SceneObject _loginGPGSBtn = null!;
    [FromTemplate] private readonly SceneObject _loginGameCenterBtn = null!;
    [FromTemplate] private readonly SceneObject _loginAppleIDBtn = null!;

    private bool _isSigning;

    private static AuthType SignedInWith => QvSocialAuth.Authenticated ? QvSocialAuth.ActiveAuth!.GetAuthType() : AuthType.None;

    [BoundInTemplate]
    public Task OnSocialAuthFacebook() => CoPerformSocialAuth(AuthType.Facebook);

    [BoundInTemplate]
    public Task OnSocialAuthGPGS() => CoPerformSocialAuth(AuthType.GooglePlayGames);

    [BoundInTemplate]
    public Task OnSocialAuthGameCenter() => CoPerformSocialAuth(AuthType.GameCenter);

    [BoundInTemplate]
    public Task OnSocialAuthAppleID() => CoPerformSocialAuth(AuthType.AppleID);

    [BoundInTemplate]
    public Task OnSocialUnbind() => OneAtATime(async () =>
    {
        // The identity is read before the logout because its UserID is needed afterwards. The
        // unbind is sent just when the logout reports success, so a failed one leaves the binding
        // as it was.
        if (QvSocialAuth.ActiveIdentification is { } bound && await QvSocialAuth.LogoutWaitable().Task)
            await ZClient.Instance!.BindSocialId(ZClient.BindSocialMode.Unbind, bound.UserID);
    });

    /// <summary>Signs out. If the account couldn't be reached again, it asks a second time.</summary>
    [BoundInTemplate]
    public Task OnSocialLogout() => OneAtATime(async () =>
    {
        if (!await Ask(SignOut, SignOutQuestion))
            return;
        await Wait.RealSeconds(Rest, Destroyed);
        // Linked takes both a sign-in on this device and a social ID on the account. With no
        // account loaded the comparison with null is false, so the player counts as a guest and
        // gets the second question.
        bool isLinked = SignedInWith != AuthType.None && ZClient.Account?.SocialID.Length > 0;
        if (!isLinked && !await Ask(SignOut, GuestSignOutQuestion, danger: true))
            return;
        if (SignedInWith != AuthType.None)
            await QvSocialAuth.LogoutWaitable().Task; // otherwise the next login would use the same account again
        // Before anything is saved: the last file stays as a copy, and would open the account to the next player.
        DeviceCode.Drop();
        // These would still name the old player after the restart, so they have to go before it.
        foreach (string key in _identity)
            SaveManager.DeleteKey(key);
        ZDataCache.ClearPrefs();
        ZUtility.RestartGame();
    });

    /// <summary>
    /// Both kinds of question share their button texts. With danger the buttons are delayed by 2
    /// seconds, otherwise by 0.
    /// </summary>
    private static Task<bool> Ask(int title, int question, bool danger = false) => ZUtility.Ask(new UIMessageWindow.MessageCmd
    {
        DisplayStyle = UIMessageWindow.DisplayStyle.Warning,
        Title = LocalizationManager.Get(title),
        Msg = LocalizationManager.Get(question),
        ConfirmBtnText = LocalizationManager.Get(GoOn),
        CancelBtnText = LocalizationManager.Get(NotNow),
        Danger = danger,
        ShowBtnDelay = danger ? Reading : 0,
    });

    private Task CoPerformSocialAuth(AuthType type) => OneAtATime(async () =>
    {
        if (!await Ask(Link, LinkQuestion))
            return;
        // Kept for comparison, as the outcome of the sign-in is read from the state. Going from
        // None to Facebook leads on to the binding; an attempt that leaves None, or leaves
        // GooglePlayGames as before, stops.
        AuthType before = SignedInWith;
        await QvSocialAuth.AuthenticateWaitable(type)!.Task;
        if (SignedInWith is AuthType.None || SignedInWith == before)
            return;
        Log.Info("UIOptionAccountWindow.CoPerformSocialAuth(): Invoking social bind (force overwrite).");
        await QvSocialAuth.Bind(ZClient.BindSocialMode.ForceBind);
    });

    /// <summary>Runs one action at a time. A tap during another one is ignored.</summary>
    private async Task OneAtATime(Func<Task> flow)
    {
        // Check and set have no await between them, so a second tap on the same thread can't slip
        // in.
        if (_isSigning)
            return;
        _isSigning = true;
        try
        {
            await flow();
        }
        finally
        {
            // Runs after early returns and exceptions too; otherwise one failed flow would block
            // the later ones in this window.
            _isSigning = false;
            // The window may have been destroyed while the flow waited, and then there is no panel
            // to refresh.
            if (this.Exists())
                UpdateAccountBindingPanel();
        }
    }

    private void UpdateAccountBindingPanel()
    {
        List<AuthType> offered = QvSocialAuth.AvailableAuthTypes;
        AuthType bound = SignedInWith;
        _socialBindingRoot.SetActive(offered.Count > 0);
        _boundFacebook.SetActive(bound == AuthType.Facebook);
        _boundGPGS.SetActive(bound == AuthType.GooglePlayGames);
        // Facebook and GooglePlayGames have marks of their own. Any other state shows the guest
        // mark: with AppleID, for example, it appears together with the unbind button.
        _boundGuest.SetActive(bound is not (AuthType.Facebook or AuthType.GooglePlayGames));
        _socialUnbindButton.SetActive(bound != AuthType.None);
        _socialOptionsRoot.SetActive(bound == AuthType.None);
        _loginFacebookBtn.SetActive(offered.Contains(AuthType.Facebook));
        _loginGPGSBtn.SetActive(offered.Contains(AuthType.GooglePlayGames));
        _loginGameCenterBtn.SetActive(offered.Contains(AuthType.GameCenter));
        _loginAppleIDBtn.SetActive(offered.Contains(AuthType.AppleID));
    }
}
