/*
 * Checks that marks for shop packages and events come and go with the days on which these are
 * open. Each test starts on a Saturday with a practised player, moves on with Later and asks the
 * highlight manager for a node's count with Expect. No marks are drawn; only the counts are
 * compared.
 */
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.Tests.Highlights;

public sealed class MarketTests : IDisposable
{
    private readonly MovedClock _clock = MovedClock.On(DayOfWeek.Saturday);
    private readonly HeadlessGame _game = new();

    public MarketTests()
    {
        _game.SignIn(_clock);
        _game.Servers.Patron.Practise(ZClient.Account!.ID.ID);
        _game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        _game.Do(AccountChangedMonitor.Instance!.Setup);
        _game.Run(ZUtility.InitHighlightInfo);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_market_that_has_closed_has_no_mark()
    {
        const string stock = "Shop.Package.37000110.Refresh";
        // On the first Saturday there is no mark, on the next one there is, and on the Monday
        // after that it has gone.
        Expect(stock, 0);
        Later(7);
        Expect(stock, 1);
        Later(2);
        Expect(stock, 0);
    }

    [Fact]
    public void A_package_that_a_legend_no_longer_needs_has_no_mark()
    {
        const long Vane = 1009, Badge = 50400001;
        const string stock = "Shop.Package.37000105.Refresh";
        Later(1);
        Expect(stock, 1);
        _game.Servers.Patron.Give(ZClient.Account!.ID.ID, Badge, 660);
        _game.Run(ZClient.Instance!.GetPlayerInfo);
        // Each of the five raises must succeed, or the legend would still need the package. The
        // event of the closed window then has it counted again.
        for (int star = 0; star < 5; star++)
            Assert.True(
                _game.Run(() => ZClient.Instance!.WingmanStarUpgrade(ZUtility.GetPilotDataInBar(Vane).Entity!.SerialNumber)).Succeed());
        _game.Do(() => new ZentorEventWindowClosedArgs(ZDefine.WINDOW_BAR_LEGENDARY, true).SendEvent());
        _game.Wait(2);
        Expect(stock, 0);
    }

    [Fact]
    public void Whoever_follows_a_mark_to_a_package_that_has_closed_sees_it_go()
    {
        const long Bundle = 37000105, Badge = 50400001;
        string stock = $"Shop.Package.{Bundle}.Refresh";
        Later(1);
        // The badges alone don't take the mark away: it still counts 1 until the store is opened.
        _game.Servers.Patron.Give(ZClient.Account!.ID.ID, Badge, 660); // all that the legend takes, before she is raised
        _game.Run(() => ZClient.Instance!.GetPlayerUpdate());
        Expect(stock, 1);
        // Read by the store as it opens, so it must be set first. Once loaded, the store no longer
        // lists the package, and that must clear the mark as well.
        GameData.SetData(ZDefine.KEY_SHORTCUT_MALL_PAGE, (int)UIMallWindow.UISubPageType.Activity);
        UIMallWindow store = _game.Open<UIMallWindow>();
        _game.Run(() => store.Loading);
        _game.Wait(2);
        Assert.DoesNotContain(store.ShopSettingList, shop => shop.DesignID == Bundle);
        Expect(stock, 0);
    }

    [Fact]
    public void An_event_that_a_new_day_brings_to_the_open_board_has_been_seen()
    {
        const string board = "Mission.Activity.New";
        // The board is opened before the day changes, so the new event arrives while it is open.
        // It is marked until the board closes, which counts as having seen it.
        _game.Do(() => new ZentorEventWindowOpenedArgs(ZDefine.WINDOW_ACTIVITY).SendEvent());
        Later(1);
        Expect(board, 1);
        _game.Do(() => new ZentorEventWindowClosedArgs(ZDefine.WINDOW_ACTIVITY, true).SendEvent());
        _game.Wait(2);
        Expect(board, 0);
    }

    [Fact]
    public void An_event_that_has_closed_has_no_mark()
    {
        const string coins = "Mission.Activity.39000001.Bonus", manuals = "Mission.Activity.39000002.Bonus";
        // On Saturday the coins are open; a day later they have closed and the manuals are marked.
        Expect(coins, 1);
        Later(1);
        Expect(coins, 0);
        Expect(manuals, 1);
    }

    /// <summary>
    /// The order matters: the clock moves first, the update then tells the client the new time, and
    /// only after that does the day begin and the marks are counted.
    /// </summary>
    private void Later(int days)
    {
        _clock.Pass(TimeSpan.FromDays(days));
        _game.Run(() => ZClient.Instance!.GetPlayerUpdate()); // brings the servers' time
        _game.BeginDay();
        _game.Wait(2);
    }

    private void Expect(string key, int count) => Assert.Equal(count, _game.Run(() => Highlight.Manager.Instance!.Check(key)));
}
