using Zentor.Core;
using Zentor.Engine;

namespace Zentor.Game.Platform;

/// <summary>Reports the player to a second attribution service, after the first login and after each restart.</summary>
public sealed class QVTallySDK : Component
{
    private bool _Initialized;

    /// <summary>A build that has a contract with the company sets it, with the two values that the company gives out.</summary>
    public static IAttributionService Service { get; set; } = new NoAttribution("Tally");

    public static string ApplicationID { get; set; } = "";

    public static string APIToken { get; set; } = "";

    public static QVTallySDK? Instance { get; private set; }

    public void DoInitialize(string userID)
    {
        if (!_Initialized)
            Try(() => Service.Start());
        _Initialized = true;
        Log.Info($"QVTallySDK.DoInitialize(): UserID = {userID}");
        Service.SetUserID(userID);
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnStart()
    {
        Try(() => Service.Configure(new AttributionSettings(ApplicationID, APIToken,
            IsTest: false, link => Log.Info($"QVTallySDK.OnDeepLinkCallback(): {link}"))));
        GameEventManager.RegisterEvent(EGameEvent.USER_LOGIN_LOBBY_SUCCEED, OnLoginSucceed, this);
        GameEventManager.RegisterEvent(EGameEvent.GAME_RESTART, OnGameRestart, this);
    }

    protected override void OnDestroyed() => GameEventManager.UnregisterEvent(this);

    private static void Try(Action step)
    {
        try
        {
            step();
        }
        catch (Exception error)
        {
            Log.Error(error, nameof(QVTallySDK));
            Service = new NoAttribution("Tally"); // the game goes on without it
        }
    }

    private void OnLoginSucceed(GameEventArgs eventArgs)
    {
        if (eventArgs is not ZentorLoginLobbySucceedEventArgs login)
            return;
        DoInitialize(login.ShowID);
        GameEventManager.UnregisterEvent(EGameEvent.USER_LOGIN_LOBBY_SUCCEED, OnLoginSucceed);
    }

    private void OnGameRestart(GameEventArgs eventArgs)
    {
        // Removes a handler that is still waiting for a login.
        GameEventManager.UnregisterEvent(EGameEvent.USER_LOGIN_LOBBY_SUCCEED, OnLoginSucceed);
        GameEventManager.RegisterEvent(EGameEvent.USER_LOGIN_LOBBY_SUCCEED, OnLoginSucceed, this);
    }
}
