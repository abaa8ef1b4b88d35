using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>Reports the player to a second attribution service, after the first login and after each restart.</summary>
public sealed class QVTallySDK : Component
{
    private bool _Initialized;

    public static IAttributionService Service { get; set; } = new NoAttribution("Tally");

    public static QVTallySDK? Instance { get; private set; }

    public void DoInitialize(string userID)
    {
        if (!_Initialized)
            Service.Start();
        _Initialized = true;
        Log.Info($"QVTallySDK.DoInitialize(): UserID = {userID}");
        Service.SetUserID(userID);
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnStart()
    {
        GameEventManager.RegisterEvent(EGameEvent.USER_LOGIN_LOBBY_SUCCEED, OnLoginSucceed, this);
        GameEventManager.RegisterEvent(EGameEvent.GAME_RESTART, OnGameRestart, this);
    }

    protected override void OnDestroyed() => GameEventManager.UnregisterEvent(this);

    private void OnLoginSucceed(GameEventArgs eventArgs)
    {
        if (eventArgs is not ZentorLoginLobbySucceedEventArgs login)
            return;
        DoInitialize(login.ShowID);
        GameEventManager.UnregisterEvent(EGameEvent.USER_LOGIN_LOBBY_SUCCEED, OnLoginSucceed);
    }

    private void OnGameRestart(GameEventArgs eventArgs)
    {
        GameEventManager.UnregisterEvent(EGameEvent.USER_LOGIN_LOBBY_SUCCEED, OnLoginSucceed); // removes a handler that is still waiting for a login
        GameEventManager.RegisterEvent(EGameEvent.USER_LOGIN_LOBBY_SUCCEED, OnLoginSucceed, this);
    }
}
