using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>One way to sign in. Whoever is asked for something calls exactly one of the two callbacks, at once or later.</summary>
public interface ISocialAuth
{
    AuthType GetAuthType();

    AuthStatus GetAuthStatus();

    /// <summary>Whether this build and machine offer it. The answer may change while the game runs.</summary>
    bool IsAvailable();

    void Initialize(Component host, Action success, Action failure);

    void LogIn(Action success, Action failure);

    void LogOut(Action success, Action failure);

    bool HasInitialized();

    bool HasLoggedIn();

    /// <summary>Null while nobody is signed in.</summary>
    IdentificationInfo? GetIdentification();
}
