/*
 * Checks when reminders reach the desktop, with the test class itself as the INoticeService that
 * receives them. The constructor installs it before signing in, and Dispose puts DesktopNotices
 * back. Tests register reminders, take the focus from the game with Device.TellFocus and let time
 * go by with Pass, then read _desktop. Others look at GetReminders directly, without showing
 * anything.
 */
using Zentor.Game.Client;
using Zentor.Game.Platform;
using Zentor.Networking;

namespace Zentor.Windows.Tests;

public sealed class ReminderTests : INoticeService, IDisposable
{
    private const string UpgradeDone = "The mechanics are done. Your upgrade is ready.",
        FreeParcel = "A free parcel is waiting in the shop.";

    private readonly HeadlessGame _game = new();
    /// <summary>
    /// The messages that are on the desktop at the moment: Show appends and Withdraw removes, so
    /// the order is that of appearance.
    /// </summary>
    private readonly List<string> _desktop = [];

    public ReminderTests()
    {
        QVLocalNotificationManager.Service = this;
        _game.SignIn();
    }

    [Fact]
    public void Reminders_come_in_time_while_the_player_is_elsewhere_and_are_gone_after()
    {
        _game.Do(() =>
        {
            UIOptionNoticeWindow.RegisterAirplaneUpgradeNotification(5000, 1, EAirplaneEquipmentType.EAirplaneEquipmentType_Gun);
            UIOptionNoticeWindow.RegisterAirplaneUpgradeNotification(1000, 2, EAirplaneEquipmentType.EAirplaneEquipmentType_Gun);
            UIOptionNoticeWindow.RegisterSupplyDropNotification(2000);
        });
        // The reminder set for 1000 seconds would be due by now, so an empty list shows that the
        // focus holds it back.
        Pass(1500); // no reminder while the game has the focus
        Assert.Empty(_desktop);

        // Due times are dates of the real clock, which Pass does not move, so the waiting counts
        // from here. 903 seconds are short of 1000, 1106 are past it, and 3109 are past 2000 but
        // short of 5000.
        _game.Do(() => Device.TellFocus(false));
        Pass(900);
        Assert.Empty(_desktop);
        Pass(200);
        Assert.Equal([UpgradeDone], _desktop);
        Pass(2000);
        Assert.Equal([UpgradeDone, FreeParcel], _desktop);

        // The return of the focus withdraws what was shown. The 10,000 seconds after it would also
        // cover the reminder for 5000, which must not appear while the player is in the game.
        _game.Do(() => Device.TellFocus(true));
        Assert.Empty(_desktop);
        Pass(10_000);
        Assert.Empty(_desktop);
    }

    [Fact]
    public void Anybody_can_add_a_reminder()
    {
        _game.Do(() => QVLocalNotificationManager.Instance!.RegisterNotification(
            new NotificationData("Odo", "Tea is ready.", DateTime.UtcNow.AddSeconds(1000))));
        _game.Do(() => Device.TellFocus(false));
        Pass(1100);
        Assert.Contains("Tea is ready.", _desktop);
        _game.Do(() => Device.TellFocus(true));
        Assert.Empty(_desktop);
    }

    [Fact]
    public void A_reminder_is_on_time_after_the_computer_slept()
    {
        _game.Do(() => UIOptionNoticeWindow.RegisterSupplyDropNotification(1));
        _game.Do(() => Device.TellFocus(false));
        // The reverse of Pass: real time runs while the game hardly moves. About 2000 turns of 10
        // ms fit into the 20 seconds, which is 0.2 seconds of game time, so a one-second reminder
        // can come only if it is measured by the real clock. The limit keeps a failure from
        // hanging.
        for (DateTime end = DateTime.UtcNow.AddSeconds(20); _desktop.Count == 0 && DateTime.UtcNow < end; Thread.Sleep(10))
            _game.Step(0.0001); // the game's clock has stood still meanwhile
        Assert.Equal([FreeParcel], _desktop);
    }

    [Fact]
    public void Weekly_results_are_due_within_the_week_and_nothing_without_an_end_ever_is()
    {
        _game.Run(UIOptionNoticeWindow.RegisterEndlessRewardNotification);
        _game.Run(UIOptionNoticeWindow.RegisterSeasonRewardNotification);
        // This value stands for a supply drop without an end. Taken as a number of seconds it
        // would still produce a reminder, which the last assertion rules out.
        _game.Do(() => UIOptionNoticeWindow.RegisterSupplyDropNotification(ZDefine.UNLIMIT_REMAIN_TIME));
        NotificationData[] set = _game.Start(() => UIOptionNoticeWindow.GetReminders().ToArray());
        foreach (int text in new[] { 800002005, 800002006 })
            Assert.InRange(set.Single(one => one.Message == LocalizationManager.Get(text)).Due,
                DateTime.UtcNow, DateTime.UtcNow.AddDays(7.1));
        Assert.DoesNotContain(set, one => one.Message == FreeParcel);
    }

    [Fact]
    public void A_new_level_brings_the_reminder_of_its_offers_at_once()
    {
        string offer = LocalizationManager.Get(800002016);
        _game.Run(() => UIOptionNoticeWindow.RegisterShopOfferNotification());
        Assert.DoesNotContain(_game.Start(() => UIOptionNoticeWindow.GetReminders().ToArray()), one => one.Message == offer);
        // The level rises on the server first, and then only the event is sent. Registration is
        // not called again, so the reminder must come from whatever listens to the level-up.
        _game.Do(() => _game.Servers.Patron.Teach(ZClient.Account!.ID.ID, 60_000));
        _game.Do(() => new ZentorEventPlayerLevelUpArgs().SendEvent());
        _game.Run(() => Wait.Until(() => UIOptionNoticeWindow.GetReminders().Any(one => one.Message == offer)));
    }

    [Fact]
    public void One_switch_turns_one_kind_and_the_first_turns_all()
    {
        _game.Do(() =>
        {
            UIOptionNoticeWindow.RegisterAirplaneUpgradeNotification(100, 2, EAirplaneEquipmentType.EAirplaneEquipmentType_Gun);
            UIOptionNoticeWindow.RegisterSupplyDropNotification(100);
        });
        UIOptionNoticeWindow window = _game.Open<UIOptionNoticeWindow>();
        UIToggle[] switches = [.. window.Object.AllBelow<UIToggle>()];
        // The second switch turns off the free parcel only. The first then empties the list, and
        // tapped again it brings back both, including the parcel that had been switched off on its
        // own. Due sorts the messages, which puts "A free" before "The mechanics".
        _game.Tap(switches[1]);
        Assert.Equal([UpgradeDone], Due());
        _game.Tap(switches[0]);
        Assert.Empty(Due());
        _game.Tap(switches[0]);
        Assert.Equal([FreeParcel, UpgradeDone], Due());
    }

    Task<uint?> INoticeService.Show(string title, string message)
    {
        _desktop.Add(message);
        // The number of messages shown so far serves as the notice's number, so the first one gets
        // 1.
        return Task.FromResult<uint?>((uint)_desktop.Count);
    }

    Task INoticeService.Withdraw(uint notice)
    {
        // Takes off the front entry whatever number is given, which is enough as the tests only
        // ask whether the list is empty afterwards. There must be one call for each message shown,
        // for a further one would throw on the empty list.
        _desktop.RemoveAt(0);
        return Task.CompletedTask;
    }

    public void Dispose()
    {
        _game.Dispose();
        QVLocalNotificationManager.Service = new DesktopNotices();
    }

    /// <summary>Within the next hours.</summary>
    private string[] Due() => _game.Start(() => UIOptionNoticeWindow.GetReminders()
        .Where(one => one.Due < DateTime.UtcNow.AddHours(2)).Select(one => one.Message).Order().ToArray());

    /// <summary>
    /// The short second step gives the game another turn to deliver what came due in the long one.
    /// It counts as well: Pass(900) moves the game by 903 seconds.
    /// </summary>
    private void Pass(double seconds)
    {
        _game.Step(seconds);
        _game.Step(3);
    }
}
