/*
 * Drives the medals tab of the player's profile in a HeadlessGame and checks what a completed
 * medal sets off, plus how a timed medal fills its grid item. The first two tests endow the
 * account on the server and then run GetPlayerInfo, so that the client knows of the medals before
 * the tab is tapped. Both then wait for UIMedalCompletedWindow on top.
 */
using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Windows.Tests;

public sealed class MedalTests
{
    [Fact]
    public void Prices_below_the_profile_hear_of_what_a_medal_brings()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        game.Servers.Patron.Endow(ZClient.Account!.ID.ID);
        game.Run(ZClient.Instance!.GetPlayerInfo);
        (int coins, int stones) = (ZClient.Account.Coin, ZClient.Account.Stone);
        bool isTold = false;
        // The handler compares with the figures read beforehand, so an event that comes while
        // coins and stones are unchanged does not count. The last argument is the key by which
        // UnregisterEvent finds the handler again.
        GameEventManager.RegisterEvent(EGameEvent.RESOURCE_CHANGED,
            _ => isTold |= (ZClient.Account.Coin, ZClient.Account.Stone) != (coins, stones), this);
        game.Open<UIPlayerInfoWithoutTitleBar>();
        game.Tap("MedalsTab");
        game.Run(() => Wait.Until(() => game.Windows.TopWindow is UIMedalCompletedWindow));
        GameEventManager.UnregisterEvent(this);
        Assert.True(isTold);
    }

    [Fact]
    public void Whoever_closes_the_game_over_a_medal_reads_no_error()
    {
        // There is no using here, because Dispose is itself the step under test and game.Errors is
        // read after it.
        var game = new HeadlessGame();
        game.SignIn();
        game.Servers.Patron.Endow(ZClient.Account!.ID.ID);
        game.Run(ZClient.Instance!.GetPlayerInfo);
        game.Open<UIPlayerInfoWithoutTitleBar>();
        game.Tap("MedalsTab");
        game.Run(() => Wait.Until(() => game.Windows.TopWindow is UIMedalCompletedWindow));
        game.Dispose();
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_medal_for_minutes_has_a_bar_that_counts_seconds()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        const long lasted = 32013001; // its first grade asks for two minutes
        AchievementEntity medal = ZClient.Account!.Achievements!.Select(id => AchievementEntity.Resolve(id.ID)!)
            .Single(medal => medal.Template == lasted);
        // 110 of 120 seconds is one full minute of two, so Step is 1 and TotalStep 2, while
        // Progress is 110/120, about 0.92, and not 1/2.
        game.Do(() => medal.Value = 110);
        var item = new ZMedalGridItemData();
        item.Assign(medal, medal.ID.ID);
        Assert.Equal((1, 2, 110 / 120f), (item.Step, item.TotalStep, item.Progress));
    }
}
