using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>
/// Base of all ways to sign in. It keeps the state and the account, and sends the events for signing in and out. Without a service on this
/// device it refuses all requests.
/// </summary>
/// <param name="type">The way to sign in.</param>
/// <param name="prefix">Prefix of the scrambled ids, so that ids of two companies are never the same.</param>
/// <param name="service">The company's service; null for those that exist only on phones.</param>
public abstract class SocialAuth(AuthType type, string prefix, ISignInService? service = null) : ISocialAuth
{
    private AuthStatus _Status;
    private IdentificationInfo? _user;

    public AuthType GetAuthType() => type;

    public AuthStatus GetAuthStatus() => _Status;

    public virtual bool IsAvailable() => false;

    public bool HasInitialized() => _Status != AuthStatus.NotInitialized;

    public bool HasLoggedIn() => _Status == AuthStatus.Authenticated;

    public IdentificationInfo? GetIdentification() => HasLoggedIn() ? _user : null;

    public string Token => HasLoggedIn() ? service!.Token : "";

    public void Initialize(Component host, Action success, Action failure)
    {
        if (HasInitialized())
            Refuse(failure, "Initialize(): Redundant call -- Already initialized.");
        else
            Run(Start(host), failure, () => _Status = AuthStatus.Initialized, success).Forget(GetType().Name);
    }

    public void LogIn(Action success, Action failure)
    {
        if (_Status is not (AuthStatus.Initialized or AuthStatus.AuthenticatedFailed))
        {
            Refuse(failure, $"LogIn(): Called with an unexpected status: {_Status} (aborted)");
            return;
        }

        Log.Info($"{GetType().Name}.LogIn(): begins.");
        _Status = AuthStatus.OnAuthenticating;
        Run(SignIn(), () =>
        {
            _Status = AuthStatus.AuthenticatedFailed;
            failure();
        }, () => _Status = AuthStatus.Authenticated, success, () =>
        {
            if (GetIdentification() is { } user)
                new ZentorSocialAuthLoginEvent(type, user).SendEvent();
        }).Forget(GetType().Name);
    }

    public void LogOut(Action success, Action failure)
    {
        if (!HasLoggedIn())
        {
            Refuse(failure, $"LogOut(): Called with an unexpected status: {_Status} (aborted)");
            return;
        }

        IdentificationInfo? left = GetIdentification();
        service!.SignOut();
        _Status = AuthStatus.Initialized;
        success();
        if (left is { } user)
            new ZentorSocialAuthLogoutEvent(type, user).SendEvent();
    }

    protected virtual Task<bool> Start(Component host) => service?.Start() ?? Task.FromResult(false);

    private async Task<bool> SignIn()
    {
        _user = await service!.SignIn() is { } user ? user with { UserID = prefix + QvSocialAuth.ObfuscateString(user.UserID) } : null;
        Log.Info($"{GetType().Name}.LogIn(): result: {_user != null}");
        return _user != null;
    }

    private void Refuse(Action failure, string why)
    {
        Log.Warning($"{GetType().Name}.{why}");
        failure();
    }

    private async Task Run(Task<bool> work, Action failure, params Action[] steps)
    {
        bool done = false;
        try
        {
            done = await work;
        }
        catch (Exception error)
        {
            Log.Error(error, GetType().Name);
        }

        if (!done)
            failure();
        else
            foreach (Action step in steps)
                step();
    }
}
