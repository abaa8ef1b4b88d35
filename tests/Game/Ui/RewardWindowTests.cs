/*
 * Checks that the task of ShowRewardWindow lasts as long as the player looks at the rewards, and
 * that the window shows a new list without traces of the old one. The first two tests start the
 * task, wait for the window to open and then end it by a tap or by destroying the window manager.
 * The last one opens the window directly and fills it through SetRewards.
 */
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Game.Windows;
using Zentor.Networking;

namespace Zentor.Game.Tests.Ui;

public sealed class RewardWindowTests
{
    [Fact]
    public void Whoever_grants_something_waits_until_it_was_seen()
    {
        using var game = new HeadlessGame();
        int confirmed = 0;
        Task shown = game.Start(() => ZUtility.ShowRewardWindow(() => confirmed++,
            [new RewardItem(new CoreID("Item", 50000001), 1200), new RewardItem(new CoreID("Item", 50000002), 5)], 0, -5));
        game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened("UIRewardWindow")));
        game.Wait(1);
        Assert.True(game.Shows("Rewards"));
        Assert.True(game.Shows("1,200"));
        Assert.False(shown.IsCompleted);

        game.Tap("Row/confirmBtn");
        game.Tap("Row/confirmBtn"); // a second tap must not close another window
        game.Run(() => shown);
        Assert.Equal(1, confirmed);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Whoever_waits_for_rewards_stops_when_the_lobby_ends()
    {
        using var game = new HeadlessGame();
        Task shown = game.Start(() => ZUtility.ShowRewardWindow([new UIRewardWindow.RewardData(RType.Item, ZDefine.ITEM_COIN, 1)]));
        game.Run(() => Wait.Until(() => game.Windows.IsWindowOpened("UIRewardWindow")));
        // No one can confirm any more, so the task must end as cancelled instead of leaving its
        // caller waiting.
        game.Do(game.Windows.Object.DestroyNow);
        Assert.True(shown.IsCanceled);
    }

    [Fact]
    public void The_window_shows_only_the_last_rewards()
    {
        using var game = new HeadlessGame();
        // Any aircraft with three stars will do, as the stars are counted below.
        long aircraft = ZentorDocument.Instance!.Airplanes.First(row => row.Value.Star == 3).Key;
        var window = game.Open<UIRewardWindow>(opened =>
            opened.SetRewards([.. Enumerable.Range(1, 20).Select(i => new UIRewardWindow.RewardData(RType.Item, 50000001, i))]));
        game.Close(window);
        game.Wait(0.6); // wait until the lock against double taps is over
        game.Open<UIRewardWindow>(opened => opened.SetRewards([new UIRewardWindow.RewardData(RType.Airplane, aircraft, 1)]));
        // Looks into the window object from the first opening, so the test relies on the window
        // being used again. None of its 20 earlier items may remain.
        UIRewardItem item = Assert.Single(window.Object.AllBelow<UIRewardItem>());
        Assert.Equal(3, item.Object.AllBelow<UIImage>().Count(image => image.Sprite?.Name.EndsWith("icon-star") == true));
        Assert.Empty(game.Errors);
    }
}
