using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>A way to sign in. Each request calls exactly one of its two callbacks, at once or later.</summary>
public interface ISocialAuth
{
    AuthType GetAuthType();

    AuthStatus GetAuthStatus();

    /// <summary>True when this build and device offer it. That can change while the game runs.</summary>
    bool IsAvailable();

    void Initialize(Component host, Action success, Action failure);

    void LogIn(Action success, Action failure);

    void LogOut(Action success, Action failure);

    bool HasInitialized();

    bool HasLoggedIn();

    /// <summary>The signed-in account; null for none.</summary>
    IdentificationInfo? GetIdentification();

    /// <summary>The service's proof for the game's servers; empty for none.</summary>
    string Token { get; }
}
