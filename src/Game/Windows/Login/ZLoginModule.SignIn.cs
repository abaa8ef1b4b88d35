using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// Outside accounts: the choice at the first start, and the change to the game account that belongs to one.
public sealed partial class ZLoginModule
{
    [FromTemplate] private readonly UIButton socialAuthBtn = null!;
    [FromTemplate] private readonly SceneObject socialAuthOptionsRoot = null!;
    [FromTemplate] private readonly SceneObject socialAuthCancelBtnRoot = null!;
    [FromTemplate] private readonly UIButton socialAuthGooglePlayGames = null!;
    [FromTemplate] private readonly UIButton socialAuthGameCenter = null!;
    [FromTemplate] private readonly UIButton socialAuthAppleID = null!;
    [FromTemplate] private readonly UIButton socialAuthFacebook = null!;
    [FromTemplate] private readonly UIButton socialAuthOrreryEditorTest = null!;
    [FromTemplate] private readonly UIButton socialAuthGuest = null!;
    [FromTemplate] private readonly UIButton _haveAccount = null!;
    [FromTemplate] private readonly SceneObject socialBindConfirmRoot = null!;
    [FromTemplate] private readonly UIText currentAccountName = null!;
    [FromTemplate] private readonly UIText currentAccountLevel = null!;
    [FromTemplate] private readonly UIText currentAccountStonePoint = null!;
    [FromTemplate] private readonly UIText currentAccountCredit = null!;
    [FromTemplate] private readonly UIText targetAccountName = null!;
    [FromTemplate] private readonly UIText targetAccountLevel = null!;
    [FromTemplate] private readonly UIText targetAccountStonePoint = null!;
    [FromTemplate] private readonly UIText targetAccountCredit = null!;

    private bool _signingIn;
    private bool _SocialBindWaitConfirm;
    private bool _SocialBindConfirmed;

    /// <summary>False when this build offers no way to sign in.</summary>
    private static bool CanSignIn => QvSocialAuth.GetLastAuthenticatedType() == AuthType.None && QvSocialAuth.AvailableAuthTypes.Count > 0;

    [BoundInTemplate]
    public void OnSocialBind()
    {
        if (QvSocialAuth.GetLastAuthenticatedType() != AuthType.None)
            socialAuthOptionsRoot.SetActive(false);
        else
            ShowSocialOptions(false);
    }

    [BoundInTemplate]
    public void OnSocialAuthOptionsCancel() => socialAuthOptionsRoot.SetActive(false);

    [BoundInTemplate]
    public Task OnSocialAuthGPGS() => CoPerformSocialAuth(AuthType.GooglePlayGames);

    [BoundInTemplate]
    public Task OnSocialAuthGameCenter() => CoPerformSocialAuth(AuthType.GameCenter);

    [BoundInTemplate]
    public Task OnSocialAuthAppleID() => CoPerformSocialAuth(AuthType.AppleID);

    [BoundInTemplate]
    public Task OnSocialAuthFacebook() => CoPerformSocialAuth(AuthType.Facebook);

    [BoundInTemplate]
    public void OnSocialAuthOrreryEditorTest() => OnSocialAuthGuest();

    [BoundInTemplate]
    public void OnSocialAuthGuest()
    {
        QvSocialAuth.ConfigAsGuest();
        socialAuthBtn.Object.SetActive(false);
        socialAuthOptionsRoot.SetActive(false);
    }

    /// <summary>
    /// Moves an account from another device. The server accepts a transfer code only from a signed-in player, so this one signs in as a
    /// guest first. Closing the window leads back to the choice.
    /// </summary>
    [BoundInTemplate]
    public async Task OnHaveAccount()
    {
        if (MoveByFolder.TellFolder())
            return;
        OnSocialAuthGuest();
        await Wait.Until(() => BGCanvasGroup.Interactable, Destroyed);
        if (await UIWindowManager.Instance!.OpenWindow(nameof(UIOptionAccountDataInheritWindow)) is not { } window)
            return;
        await Wait.While(() => window.Object.ActiveSelf, Destroyed);
        ShowSocialOptions(true);
    }

    [BoundInTemplate]
    public void OnSocialBindConfirm() => AnswerBind(true);

    [BoundInTemplate]
    public void OnSocialBindCancel() => AnswerBind(false);

    public void ShowSocialOptions(bool allowGuest)
    {
        UIButton[] all =
        [
            socialAuthGooglePlayGames, socialAuthGameCenter, socialAuthAppleID,
            socialAuthFacebook, socialAuthOrreryEditorTest, socialAuthGuest,
        ];
        foreach (UIButton button in all)
            button.Object.SetActive(false);
        foreach (AuthType type in QvSocialAuth.AvailableAuthTypes)
            ButtonOf(type)?.Object.SetActive(true);
        socialAuthGuest.Object.SetActive(allowGuest);
        _haveAccount.Object.SetActive(allowGuest);
        socialAuthCancelBtnRoot.SetActive(!allowGuest);
        socialAuthOptionsRoot.SetActive(true);
    }

    private async Task ChooseSignIn()
    {
        if (QvSocialAuth.HasChosenSocialAuth())
        {
            if (QvSocialAuth.GetLastAuthenticatedType() is var last and not AuthType.None)
            {
                Log.Info($"[LoginModule] Performing social auth... ({last})");
                await QvSocialAuth.AuthenticateWaitable(last)!.Task; // the game goes on even if this fails
            }
        }
        else if (!SaveManager.HasKey(ZDefine.KEY_GAME_ACCOUNT_ACCOUNT_ID) && DeviceCode.Value.Length == 0)
        {
            // Not for players who have signed out of another server: they still have an account here.
            await Wait.While(() => _opening.IsPlaying, Destroyed); // the choice would stand over the splash
            ShowSocialOptions(true);
            await Wait.While(() => socialAuthOptionsRoot.ActiveSelf, Destroyed);
        }
        else
        {
            GameData.SetData(ZDefine.KEY_DEFERRED_DECIDE_AUTHTYPE, true); // the player has an account but hasn't chosen how to sign in
        }
    }

    private UIButton? ButtonOf(AuthType type) => type switch
    {
        AuthType.OrreryEditorTest => socialAuthOrreryEditorTest,
        AuthType.GooglePlayGames => socialAuthGooglePlayGames,
        AuthType.GameCenter => socialAuthGameCenter,
        AuthType.Facebook => socialAuthFacebook,
        AuthType.AppleID => socialAuthAppleID,
        _ => null,
    };

    /// <summary>Signs in. Only one attempt at a time.</summary>
    private async Task CoPerformSocialAuth(AuthType atype)
    {
        if (_signingIn)
            return;
        _signingIn = true;
        try
        {
            bool signedIn = await QvSocialAuth.AuthenticateWaitable(atype)!.Task;
            socialAuthOptionsRoot.SetActive(!signedIn);
            long account = SaveManager.GetInt64(ZDefine.KEY_GAME_ACCOUNT_ACCOUNT_ID);
            if (!signedIn || ZClient.Instance is not { Connected: true } client || account == 0
                || QvSocialAuth.ActiveIdentification is not { UserID: { Length: > 0 } user })
            {
                return;
            }

            ZClient.SocialInfoAckParam? info = await client.GetSocialInfo(account, user);
            if (info == null || info.social_accid == 0 || info.social_accid == info.account_accid)
            {
                socialAuthBtn.Object.SetActive(false);
                return;
            }

            UpdateSocialBindingInfoPanel(info);
            await Wait.While(() => _SocialBindWaitConfirm, Destroyed);
            if (!_SocialBindConfirmed)
            {
                await QvSocialAuth.LogoutWaitable().Task;
                return;
            }

            socialAuthBtn.Object.SetActive(false);
            ZDataCache.ClearPrefs();
            ZUtility.RestartGame();
        }
        finally
        {
            _signingIn = false;
        }
    }

    private void UpdateSocialBindingInfoPanel(ZClient.SocialInfoAckParam info)
    {
        socialBindConfirmRoot.SetActive(true);
        currentAccountName.Text = info.account_playername;
        currentAccountLevel.Text = $"Lv {info.account_level}";
        currentAccountStonePoint.Text = $"{info.account_stone}";
        currentAccountCredit.Text = $"{info.account_coin}";
        targetAccountName.Text = info.social_playername;
        targetAccountLevel.Text = $"Lv {info.social_level}";
        targetAccountStonePoint.Text = $"{info.social_stone}";
        targetAccountCredit.Text = $"{info.social_coin}";
        _SocialBindWaitConfirm = true;
        _SocialBindConfirmed = false;
    }

    private void AnswerBind(bool confirmed)
    {
        _SocialBindWaitConfirm = false;
        _SocialBindConfirmed = confirmed;
        socialBindConfirmRoot.SetActive(false);
    }
}
