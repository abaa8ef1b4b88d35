using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.Client;
using Zentor.Game.Windows;

namespace Zentor.Game.Platform;

/// <summary>
/// Shows reminders as desktop notifications while the player uses another program, or writes them to the log where the desktop has none.
/// They are removed when the player comes back. There are none when the game isn't running.
/// </summary>
public sealed class QVLocalNotificationManager : Component
{
    private readonly List<uint> _shown = [];
    private CancellationTokenSource _away = new();

    public static INoticeService Service { get; set; } = new DesktopNotices();

    public static QVLocalNotificationManager? Instance { get; private set; }

    /// <summary>
    /// What the reminder said through which the game was opened. Desktops open no program that way, so only others set it.
    /// </summary>
    public string? NotificationCustomData { get; set; }

    /// <summary>Desktops ask nobody before they show a notification.</summary>
    public bool IsAuthorized => true;

    public void RegisterAllNotifications()
    {
        if (ZClient.Account == null)
            return;
        Log.Info($"QVLocalNotificationManager Notification now={DateTime.UtcNow:u}====================");
        foreach (NotificationData reminder in UIOptionNoticeWindow.GetReminders().Where(reminder => reminder.Due > DateTime.UtcNow))
        {
            Log.Info($"QVLocalNotificationManager->{reminder.Source}={reminder.Due:u},after {(reminder.Due - DateTime.UtcNow).TotalSeconds:0} seconds");
            RegisterNotification(reminder);
        }

        Log.Info("QVLocalNotificationManager.RegisterAllNotifications(): Done.");
    }

    /// <summary>Adds a reminder. It is forgotten when the player comes back.</summary>
    public void RegisterNotification(NotificationData reminder)
    {
        double seconds = (reminder.Due - DateTime.UtcNow).TotalSeconds;
        if (seconds > 0)
            Remind(reminder, seconds).Forget();
        else
            Log.Warning(
                $"Skip notification registering because dateTime is in the past. title: {reminder.Title}, message: {reminder.Message}");
    }

    public void CancelAllNotifications()
    {
        _away.Cancel();
        _away = new CancellationTokenSource();
        foreach (uint notice in _shown)
            Service.Withdraw(notice).Forget();
        _shown.Clear();
        Log.Info("QVLocalNotificationManager.CancelAllNotifications(): Done.");
    }

    protected override void OnCreated()
    {
        Instance = this;
        Device.FocusChanged += FollowFocus;
        this.Listen(EGameEvent.PLAYER_LEVEL_UP, () => UIOptionNoticeWindow.RenewOffers().Forget());
        this.Listen(EGameEvent.COMMISSION_CHANGED, () => UIOptionNoticeWindow.RenewOffers().Forget());
    }

    protected override void OnDestroyed()
    {
        Device.FocusChanged -= FollowFocus;
        CancelAllNotifications();
        if (Instance == this)
            Instance = null;
    }

    private void FollowFocus(bool focused)
    {
        if (focused)
            CancelAllNotifications();
        else
            RegisterAllNotifications();
    }

    private async Task Remind(NotificationData reminder, double seconds)
    {
        CancellationToken away = _away.Token;
        double end = Time.RealNow + seconds;
        await Wait.Until(() => Time.RealNow >= end || DateTime.UtcNow >= reminder.Due, away); // the frames' time can fall behind the clock
        if (await Service.Show(reminder.Title, reminder.Message) is not { } notice)
            Log.Info($"[Reminder] {reminder.Message}");
        else if (away.IsCancellationRequested)
            await Service.Withdraw(notice);
        else
            _shown.Add(notice);
    }
}
