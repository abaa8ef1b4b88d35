using Zentor.Game.App;
using Zentor.Game.Rules;

namespace Zentor.Windows.Tests;

public sealed class HelmetTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Each_locked_helmet_says_where_it_waits()
    {
        _game.SignIn();
        List<ZItemGridItemData> helmets = _game.Open<UIHelmetChangingWindow>().Object.GetBelow<UIItemTesselGridAdapter>()!.Data;
        _game.Run(() => Wait.Until(() => helmets.Count > 0));
        ZItemGridItemData[] locked = [.. helmets.Where(helmet => helmet.NotOwned)];
        Assert.NotEmpty(locked);
        foreach (ZItemGridItemData helmet in locked)
        {
            _game.Do(() => helmet.OnClick!(helmet));
            _game.Run(() => Wait.Until(() => _game.Windows.TopWindow is UIFloatingWindow { Performing: false }));
            Assert.True(_game.Shows(ZContentManager.Assets.GetItem(helmet.Data!.DesignID).Name));
            _game.Close(_game.Windows.TopWindow!);
        }
    }

    [Fact]
    public void Message_is_seen_when_another_one_stood_there_before()
    {
        _game.SignIn();
        _game.Do(() => ZUtility.ShowFloatingWindow("One", showIcon: true));
        _game.Run(() => Wait.Until(() => _game.Windows.IsWindowOpened(ZDefine.WINDOW_FLOATING)));
        _game.Open<UIDeploymentWindow>(); // hides what lies below it
        SceneObject helmets = _game.Open<UIHelmetChangingWindow>().Object,
            message = _game.Windows.FindWindow(ZDefine.WINDOW_FLOATING)!.Object;
        _game.Do(() => ZUtility.ShowFloatingWindow("Two", showIcon: true));
        Assert.True(message is { ActiveInHierarchy: true } && message.Get<CanvasGroup>()!.Alpha == 1);
        Assert.True(message.SiblingIndex > helmets.SiblingIndex);
    }

    [Fact]
    public void Message_stays_until_it_is_read()
    {
        _game.SignIn();
        _game.Do(() => ZUtility.ShowFloatingWindow("Copied", showIcon: true));
        _game.Wait(3.5);
        Assert.False(_game.Windows.IsWindowOpened(ZDefine.WINDOW_FLOATING));
        _game.Do(() => ZUtility.ShowFloatingWindow("With grade S here, Express brings the rewards without a flight.", showIcon: true));
        _game.Wait(4);
        Assert.True(_game.Windows.IsWindowOpened(ZDefine.WINDOW_FLOATING));
        _game.Wait(1.5);
        Assert.False(_game.Windows.IsWindowOpened(ZDefine.WINDOW_FLOATING));
    }

    [Fact]
    public void A_message_takes_no_click()
    {
        _game.SignIn();
        _game.Do(() => ZUtility.ShowFloatingWindow("One", showIcon: true)); // loads it
        _game.Wait(4);
        foreach (double shown in new[] { 0.05, 2.8 }) // while it comes, and while it goes
        {
            UIGenericWindow helmets = _game.Open<UIHelmetChangingWindow>();
            _game.Do(() => ZUtility.ShowFloatingWindow("Copied", showIcon: true));
            _game.Wait(shown);
            Assert.True(_game.Windows.FindWindow(ZDefine.WINDOW_FLOATING)!.Performing);
            _game.Tap("CloseButton");
            _game.Wait(4);
            Assert.False(helmets.Object.ActiveSelf, $"after {shown} s");
        }
    }

    [Fact]
    public void The_last_of_several_messages_is_shown()
    {
        _game.SignIn();
        _game.Do(() => ZUtility.ShowFloatingWindow("One", showIcon: true));
        _game.Wait(0.1);
        _game.Do(() => ZUtility.ShowFloatingWindow("Two", showIcon: true));
        _game.Wait(1);
        UIText shown = HeadlessGame.FindText("Two")!;
        Assert.InRange(shown.Rect.ToWorld(default).Y, 1488, 1600); // over the bar above, where nothing is read or clicked next
    }
}
