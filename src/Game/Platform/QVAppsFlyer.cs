using Zentor.Engine;
using Zentor.Game.App;

namespace Zentor.Game.Platform;

/// <summary>Reports to an attribution service. Only live builds do.</summary>
public sealed class QVAppsFlyer : Component
{
    /// <summary>Seconds between two checks for the push token.</summary>
    private const double TokenInterval = 3;

    /// <summary>A build that has a contract with the company sets it, with the two values that the company gives out.</summary>
    public static IAttributionService Service { get; set; } = new NoAttribution("AppsFlyer");

    public static string AppleAppID { get; set; } = "";

    public static string DeveloperKey { get; set; } = "";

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
        ServerHostsConfiguration? hosts = Configuration.ResolveConfiguration<ServerConfiguration>()?.Hosts;
        IsLive = hosts?.DDNALiveMode == true && Begin(isTest: hosts.VersionSuffix.Length > 0);
        if (!IsLive)
            return;
        ReportNotificationToken().Forget();
        Log("App Open");
    }

    /// <summary>False when the service fails. The game goes on without it.</summary>
    private static bool Begin(bool isTest)
    {
        try
        {
            Service.Configure(new AttributionSettings(AppleAppID, DeveloperKey, isTest, found => Core.Log.Info($"[AppsFlyer] {found}")));
            Service.Start();
            return true;
        }
        catch (Exception error)
        {
            Core.Log.Error(error, nameof(QVAppsFlyer));
            return false;
        }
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
