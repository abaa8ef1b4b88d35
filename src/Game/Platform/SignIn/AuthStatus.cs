/*
 * Tells how far a sign-in has got, from start to outcome.
 */
namespace Zentor.Game.Platform;

public enum AuthStatus
{
    NotInitialized = 0,
    Initialized = 1,
    OnAuthenticating = 2,
    Authenticated = 3,
    AuthenticatedFailed = 4,
}
