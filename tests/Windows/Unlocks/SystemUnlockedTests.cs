using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Tutorial;
using Zentor.Networking;

namespace Zentor.Windows.Tests.Unlocks;

public sealed class SystemUnlockedTests
{
    [Fact]
    public void Escape_ends_the_news_and_closes_them_once()
    {
        const long Bar = 41000200;
        using var game = new HeadlessGame();
        game.SignIn();
        int closed = 0;
        GameEventManager.RegisterEvent(EGameEvent.WINDOW_CLOSED, _ => closed++, this);
        try
        {
            Task told = game.Start(() => ZUtility.TryPlaySystemUnlockWindow(Bar, waitFinish: true));
            game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened(nameof(UISystemUnlockedWindow))));
            game.Wait(0.2);
            game.Do(() => game.Windows.TopWindow!.GoBack().Forget());
            game.Wait(0.5);
            Assert.True(told.IsCompleted);
            game.Wait(4);
            Assert.Equal(1, closed);
            Assert.Empty(game.Errors);
        }
        finally
        {
            GameEventManager.UnregisterEvent(this);
        }
    }

    [Fact]
    public void Its_lock_breaks_when_the_letter_has_closed_and_before_other_news()
    {
        const long Bar = 41000200;
        using var game = new HeadlessGame();
        game.SignIn();
        game.EnterLobby();
        // The player has seen neither.
        ZClient.Account!.Prefs = "{}";
        ZClient.Account.SystemUnlocks = [new CoreID(SystemUnlock.Category, Bar)];
        using ZMonitor.Lockable news = ZMonitor.TryEnter(ZDefine.LOCKER_KEY_LOBBY_INIT);
        UISystemLocker locker =
            game.Start(() => new Template("t", $"<Use template=\"mission/WayLock\" _id=\"{Bar}\"/>").Instantiate().Get<UISystemLocker>()!);
        game.Wait(2);
        Assert.True(locker.CanPlayUnlock());
        game.Run(ZLobbyModule.CheckSystemUnlocked);
        Assert.False(locker.Object.ActiveSelf);
    }

    [Fact]
    public void A_tap_on_the_breaking_lock_asks_for_no_level()
    {
        const long TestFlights = 41001000;
        using var game = new HeadlessGame();
        game.SignIn();
        game.EnterLobby();
        ZClient.Account!.Prefs = "{}";
        ZClient.Account.SystemUnlocks = [new CoreID(SystemUnlock.Category, TestFlights)];
        UISystemLocker locker = game.Start(
            () => new Template("t", $"<Use template=\"mission/WayLock\" _id=\"{TestFlights}\"/>").Instantiate().Get<UISystemLocker>()!);
        game.Wait(0.5);
        Assert.True(locker.Object.ActiveSelf);
        game.Do(locker.TellHint);
        game.Wait(0.2);
        Assert.False(game.Shows(ZUtility.GetSystemUnlockHint(TestFlights)));
    }

    [Fact]
    public void It_waits_for_the_page_that_a_quick_tap_opens()
    {
        const long Bar = 41000200;
        using var game = new HeadlessGame();
        game.SignIn();
        game.EnterLobby();
        ZClient.Account!.Prefs = "{}";
        ZClient.Account.SystemUnlocks = [new CoreID(SystemUnlock.Category, Bar)];
        game.Do(() => ZLobbyModule.Instance!.ActivateLoadingMask(true));
        Task told = game.Start(ZLobbyModule.CheckSystemUnlocked);
        game.Wait(2);
        Assert.False(game.Windows.IsWindowOpened(nameof(UISystemUnlockedWindow)));
        game.Do(() => ZLobbyModule.Instance!.ActivateLoadingMask(false));
        game.Wait(2);
        Assert.True(game.Windows.IsWindowOpened(nameof(UISystemUnlockedWindow)));
        game.Run(() => told);
    }

    [Fact]
    public void Its_guide_waits_for_a_player_who_flies_on_from_the_map()
    {
        const long Errands = 41000600;
        using var game = new HeadlessGame();
        game.SignIn();
        SceneObject.Create("MASTER").Add<GuideManager>();
        game.EnterLobby();
        game.Open<UIOptionWindow>(); // any window that is open, as the map is after a flight
        game.Run(() => ZUtility.TryPlaySystemUnlockWindow(Errands, waitFinish: true));
        Assert.False(ZMonitor.Exist(ZDefine.LOCKER_KEY_PLAY_GUIDE));
        game.Do(() => ZLobbyModule.Instance!.Object.Destroy()); // as for a flight
        game.Step(3);
        game.EnterLobby();
        game.Wait(1);
        Assert.True(ZMonitor.Exist(ZDefine.LOCKER_KEY_PLAY_GUIDE));
    }
}
