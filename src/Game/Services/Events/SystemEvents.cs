/*
 * Announces login, initialization and account changes through numbered events. Callbacks run
 * inside SendEvent, so they have finished before the sender's next step.
 */
using Zentor.Game.Platform;
using Zentor.Networking;

namespace Zentor.Game.Services;

// Events for start, login and restart.

public sealed class ZentorLoginLobbySucceedEventArgs(string showID) : GameEventArgs(EGameEvent.USER_LOGIN_LOBBY_SUCCEED)
{
    public string ShowID { get; } = showID;
}

public sealed class ZentorSystemInitializedEvent() : GameEventArgs(EGameEvent.SYSTEM_INITIALIZED);

/// <summary>
/// Reports one changed entry. The number is the same for each key, so callbacks filter by Key
/// before they use Value.
/// </summary>
public sealed class ZentorAccountChangedEventArgs(string key, CoreValue value) : GameEventArgs(EGameEvent.ACCOUNT_CHANGED)
{
    public string Key { get; } = key;

    public CoreValue Value { get; } = value;
}

public sealed class ZentorSocialAuthLoginEvent(AuthType authType, IdentificationInfo identification)
    : GameEventArgs(EGameEvent.SOCIAL_AUTH_LOGIN)
{
    public AuthType AuthType { get; } = authType;

    public IdentificationInfo AuthInfo { get; } = identification;
}

/// <summary>
/// Carries the type and identification from before the logout, so callbacks needn't look up a login
/// that has ended.
/// </summary>
public sealed class ZentorSocialAuthLogoutEvent(AuthType previousAuthType, IdentificationInfo previousIdentification)
    : GameEventArgs(EGameEvent.SOCIAL_AUTH_LOGOUT)
{
    public AuthType PreviousAuthType { get; } = previousAuthType;

    public IdentificationInfo PreviousAuthInfo { get; } = previousIdentification;
}
