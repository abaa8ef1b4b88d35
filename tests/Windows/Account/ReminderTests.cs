using Zentor.Game.Platform;
using Zentor.Networking;

namespace Zentor.Windows.Tests;

public sealed class ReminderTests : INoticeService, IDisposable
{
    private const string UpgradeDone = "The mechanics are done. Your upgrade is ready.", FreeParcel = "A free parcel is waiting in the parcel room.";

    private readonly HeadlessGame _game = new();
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
        Pass(1500); // who is there sees it anyway
        Assert.Empty(_desktop);

        _game.Do(() => Device.TellFocus(false));
        Pass(900);
        Assert.Empty(_desktop);
        Pass(200);
        Assert.Equal([UpgradeDone], _desktop);
        Pass(2000);
        Assert.Equal([UpgradeDone, FreeParcel], _desktop);

        _game.Do(() => Device.TellFocus(true));
        Assert.Empty(_desktop);
        Pass(10_000);
        Assert.Empty(_desktop);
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
        return Task.FromResult<uint?>((uint)_desktop.Count);
    }

    Task INoticeService.Withdraw(uint notice)
    {
        _desktop.RemoveAt(0);
        return Task.CompletedTask;
    }

    public void Dispose()
    {
        _game.Dispose();
        QVLocalNotificationManager.Service = new DesktopNotices();
    }

    /// <summary>Within the next hours.</summary>
    private string[] Due() => _game.Start(() => UIOptionNoticeWindow.GetReminders().Where(one => one.Due < DateTime.UtcNow.AddHours(2)).Select(one => one.Message).Order().ToArray());

    private void Pass(double seconds)
    {
        _game.Step(seconds);
        _game.Step(3);
    }
}
