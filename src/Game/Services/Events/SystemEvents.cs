using Zentor.Game.Platform;

namespace Zentor.Game.Services;

// Start, login and restart.

public sealed class ZentorLoginLobbySucceedEventArgs(string showID) : GameEventArgs(EGameEvent.USER_LOGIN_LOBBY_SUCCEED)
{
    public string ShowID { get; } = showID;
}

public sealed class ZentorSystemInitializedEvent() : GameEventArgs(EGameEvent.SYSTEM_INITIALIZED);

public sealed class ZentorSocialAuthLoginEvent(AuthType authType, IdentificationInfo identification) : GameEventArgs(EGameEvent.SOCIAL_AUTH_LOGIN)
{
    public AuthType AuthType { get; } = authType;

    public IdentificationInfo AuthInfo { get; } = identification;
}

public sealed class ZentorSocialAuthLogoutEvent(AuthType previousAuthType, IdentificationInfo previousIdentification) : GameEventArgs(EGameEvent.SOCIAL_AUTH_LOGOUT)
{
    public AuthType PreviousAuthType { get; } = previousAuthType;

    public IdentificationInfo PreviousAuthInfo { get; } = previousIdentification;
}
