using Zentor.Engine;
using Zentor.Game.App;

namespace Zentor.Game.Platform;

/// <summary>Reports to an attribution service. Only live builds do.</summary>
public sealed class QVAppsFlyer : Component
{
    /// <summary>Seconds between two checks for the push token.</summary>
    private const double TokenInterval = 3;

    public static IAttributionService Service { get; set; } = new NoAttribution("AppsFlyer");

    public static QVAppsFlyer? Instance { get; private set; }

    public static bool IsLive { get; private set; } = true;

    public static void Log(string eventName)
    {
        if (IsLive && eventName.Length > 0)
            Service.LogEvent(eventName);
    }

    protected override void OnStart()
    {
        Instance = this;
        IsLive = Configuration.ResolveConfiguration<ServerConfiguration>()?.Hosts.DDNALiveMode ?? false;
        if (!IsLive)
            return;
        Service.Start();
        ReportNotificationToken().Forget();
        Log("App Open");
    }

    private async Task ReportNotificationToken()
    {
        do
            await Wait.Seconds(TokenInterval, Destroyed);
        while (string.IsNullOrEmpty(QVFirebase.Instance?.notificationToken));
        Core.Log.Info("[AppsFlyer] Feed notification token to AppsFlyer (Android).");
        Service.SetUninstallToken(QVFirebase.Instance.notificationToken);
    }
}
