using System.Text;
using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;

namespace Zentor.Game.Platform;

/// <summary>
/// Signs the player in with an outside account and saves the choice. It is optional: guests can play without. Only one request at a time.
/// </summary>
public sealed class QvSocialAuth : Component
{
    /// <summary>Key with which the ids are scrambled. The servers store them in this form, so all builds must use the same bytes.</summary>
    private static readonly byte[] _scrambler = [0x5A, 0x31, 0xC4, 0x7E, 0x99];

    private static List<ISocialAuth> _AuthImplementations = [];
    private static Task _initialized = Task.CompletedTask;

    public static QvSocialAuth? Instance { get; private set; }

    /// <summary>The way to sign in that is used, or was tried last; null before the first request and after signing out.</summary>
    public static ISocialAuth? ActiveAuth { get; private set; }

    public static IdentificationInfo? ActiveIdentification => ActiveAuth?.GetIdentification();

    public static bool Authenticated => ActiveAuth?.HasLoggedIn() ?? false;

    public static List<AuthType> AvailableAuthTypes =>
        [.. from auth in _AuthImplementations where auth.IsAvailable() select auth.GetAuthType()];

    /// <summary>Starts to sign in. Null for <see cref="AuthType.None"/>, because a guest doesn't have to.</summary>
    public static WaitSocialAuth? AuthenticateWaitable(AuthType authType, bool logoutActive = true)
    {
        if (authType == AuthType.None)
            return null;
        var request = new WaitSocialAuth(authType, logoutActive);
        End(request, CoAuthenticate(request)).Forget();
        return request;
    }

    public static WaitSocialAuth LogoutWaitable()
    {
        var request = new WaitSocialAuth(ActiveAuth?.GetAuthType() ?? AuthType.None, logoutActive: true);
        End(request, CoLogout()).Forget();
        return request;
    }

    /// <summary>
    /// Binds the signed-in account to the player's. If the server refuses, it is signed out again: otherwise the player would pass for
    /// bound, and could lose the game by signing out.
    /// </summary>
    public static async Task Bind(ZClient.BindSocialMode mode)
    {
        if (!(await ZClient.Instance!.BindSocialId(mode)).Succeed())
            await LogoutWaitable().Task;
    }

    /// <summary>The saved way to sign in. None for a guest, and when this build doesn't offer the saved one.</summary>
    public static AuthType GetLastAuthenticatedType()
    {
        string last = SaveManager.GetString(ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_AUTHTYPE);
        return AvailableAuthTypes.Find(type => type.ToString() == last);
    }

    /// <summary>True when the player has made a choice, also for playing as a guest.</summary>
    public static bool HasChosenSocialAuth() => SaveManager.HasKey(ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_AUTHTYPE);

    public static void ConfigAsGuest()
    {
        SaveManager.SetString(ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_AUTHTYPE, nameof(AuthType.None));
        SaveManager.DeleteKey(ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_SOCIALID);
        SaveManager.Save();
    }

    /// <summary>Deletes the choice, so that the player is asked again.</summary>
    public static void ClearLastAuthenticatedType()
    {
        SaveManager.DeleteKey(ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_AUTHTYPE);
        SaveManager.DeleteKey(ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_SOCIALID);
        SaveManager.Save();
    }

    /// <summary>Scrambles an account's id for the game's servers.</summary>
    public static string ObfuscateString(string text)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        for (int i = 0; i < bytes.Length; i++)
            bytes[i] ^= _scrambler[i % _scrambler.Length];
        return Convert.ToBase64String(bytes);
    }

    protected override void OnStart()
    {
        Instance = this;
        GameEventManager.RegisterEvent(EGameEvent.PLAYER_INFO_UPDATED, OnPlayerInfoReceived, this);
        GameEventManager.RegisterEvent(EGameEvent.SOCIAL_AUTH_LOGIN, OnSocialAuthLogin, this);
        GameEventManager.RegisterEvent(EGameEvent.SOCIAL_AUTH_LOGOUT, OnSocialAuthLogout, this);
        ActiveAuth = null;
        _AuthImplementations =
        [
            new OrreryEditorTestAuth(), new GooglePlayGamesAuth(), new GameCenterAuth(),
            new FacebookAuth(), new AppleIDAuth(), new HuaweiIDAuth(),
        ];
        _initialized = InitializeAll();
        _initialized.Forget();
    }

    protected override void OnDestroyed()
    {
        GameEventManager.UnregisterEvent(this);
        if (Instance == this)
            Instance = null;
    }

    private static async Task End(WaitSocialAuth request, Task<bool> work)
    {
        try
        {
            request.Finish(await work);
        }
        catch (Exception error)
        {
            Log.Error(error, nameof(QvSocialAuth));
            request.Finish(false);
        }
    }

    private async Task InitializeAll()
    {
        foreach (ISocialAuth auth in _AuthImplementations.Where(auth => auth.IsAvailable() && !auth.HasInitialized()))
        {
            string line = $"[QvSocialAuth] Initializing SocialAuth Impl.: {auth.GetAuthType()}";
            Log.Info($"{line} ...");
            Log.Info($"{line} {(await Answer((success, failure) => auth.Initialize(this, success, failure)) ? "success" : "fail")}.");
        }
    }

    private static async Task<bool> CoAuthenticate(WaitSocialAuth request)
    {
        const string Me = "QvSocialAuth.CoAuthenticate()";
        await _initialized; // at the start of the game the services may still be coming up
        if (Authenticated)
        {
            AuthType active = ActiveAuth!.GetAuthType();
            if (active == request.authType)
            {
                Log.Info($"{Me}: Already authenticated ({active}).");
                return true;
            }

            if (!request.logoutActive)
            {
                Log.Error($"{Me}: Abort authentication because there is already an authenticated authType: {active}");
                return false;
            }

            if (!await Answer(ActiveAuth.LogOut))
            {
                Log.Error($"{Me}: Failed on logging-out current active authType: {active}");
                return false;
            }

            Log.Info($"{Me}: Successfully logout current active authType: {active}");
        }

        if (_AuthImplementations.Find(auth => auth.GetAuthType() == request.authType) is not { } wanted || !wanted.IsAvailable())
        {
            Log.Error($"{Me}: Abort authentication -- authType: {request.authType} is not available on this build.");
            return false;
        }

        ActiveAuth = wanted;
        if (!await Answer(wanted.LogIn))
        {
            Log.Error($"{Me}: Authentication failed ({request.authType}).");
            return false;
        }

        Log.Info($"{Me}: Authentication succeed ({request.authType}).");
        return true;
    }

    private static async Task<bool> CoLogout()
    {
        if (!Authenticated)
            return true;
        bool done = await Answer(ActiveAuth!.LogOut);
        ActiveAuth = null;
        return done;
    }

    private static Task<bool> Answer(Action<Action, Action> ask)
    {
        var source = new TaskCompletionSource<bool>();
        ask(() => source.TrySetResult(true), () => source.TrySetResult(false));
        return source.Task;
    }

    /// <summary>Called when the player's account is loaded for the first time. Only then is it known whether it is bound.</summary>
    private void OnPlayerInfoReceived(GameEventArgs eventArgs)
    {
        const string Me = "QvSocialAuth.OnPlayerInfoReceived()";
        if (eventArgs is not ZentorEventPlayerInfoArgs)
            return;
        GameEventManager.UnregisterEvent(EGameEvent.PLAYER_INFO_UPDATED, OnPlayerInfoReceived);
        if (ZClient.Account is not { } account)
        {
            Log.Error($"{Me}: ZClient.Account is null!");
            return;
        }

        // The player has an account but hasn't chosen how to sign in.
        if (GameData.GetAndRemoveData(ZDefine.KEY_DEFERRED_DECIDE_AUTHTYPE, false))
        {
            if (account.SocialID.Length == 0 || !AvailableAuthTypes.Contains(AuthType.GooglePlayGames))
                ConfigAsGuest();
            else
                CoDeferredSocialLogin(AuthType.GooglePlayGames).Forget(Me);
            return;
        }

        if (ActiveAuth?.GetAuthStatus() == AuthStatus.OnAuthenticating)
        {
            Log.Error($"{Me}: authStatus is still Status.OnAuthenticating. This is a fatal error of authentication flow.");
        }
        else if (!Authenticated)
        {
            Log.Info($"{Me}: Not authenticated.");
        }
        else if (account.SocialID.Length == 0 && ActiveIdentification is { UserID.Length: > 0 })
        {
            Log.Info($"{Me}: Invoking social bind.");
            Bind(ZClient.BindSocialMode.BindIfPossible).Forget(Me);
        }
    }

    private static async Task CoDeferredSocialLogin(AuthType type)
    {
        bool result = await AuthenticateWaitable(type)!.Task;
        Log.Info($"QvSocialAuth.CoDeferredSocialLogin: atype: {type}, result: {result}");
    }

    private static void OnSocialAuthLogin(GameEventArgs eventArgs)
    {
        if (eventArgs is not ZentorSocialAuthLoginEvent { AuthType: not AuthType.None } login)
            return;
        SaveManager.SetString(ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_AUTHTYPE, login.AuthType.ToString());
        SaveManager.SetString(ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_SOCIALID, login.AuthInfo.UserID);
        SaveManager.Save();
    }

    private static void OnSocialAuthLogout(GameEventArgs eventArgs)
    {
        if (eventArgs is ZentorSocialAuthLogoutEvent logout
            && SaveManager.GetString(ZDefine.PLAYERPREFS_LAST_AUTHENTICATED_AUTHTYPE) == logout.PreviousAuthType.ToString())
        {
            ConfigAsGuest();
        }
    }
}
