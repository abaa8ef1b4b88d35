/*
 * Checks the small shop that pops up when the player is short of some money. The first test
 * follows coins and stones through two purchases and a third that can't be paid, comparing the
 * balance with the one at the start each time. The second replaces the lobby at different moments
 * while the shop is still filling, and expects no errors.
 */
using Zentor.Game.Client;
using Zentor.Game.Rules;

namespace Zentor.Windows.Tests.Mall;

public sealed class PopUpShopTests
{
    [Fact]
    public void What_is_short_is_bought_once_and_what_is_too_dear_leads_to_the_shop_of_its_money()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        game.Servers.Patron.Give(ZClient.Account!.ID.ID, ZDefine.ITEM_COIN, 18_000);
        game.Servers.Patron.Give(ZClient.Account.ID.ID, ZDefine.ITEM_STONE, 400);
        game.Run(ZClient.Instance!.GetPlayerInfo);
        void Until(Func<bool> holds)
        {
            game.Run(() => Wait.Until(holds));
            game.Wait(0.5); // a window takes taps only after its opening movement
        }

        (int coins, int stones) = (ZClient.Account!.Coin, ZClient.Account.Stone);
        // One coin more than the player has, so the shop has to say that coins are short.
        game.Do(() => ZUtility.ShowMallGeneralContentWindow(ZDefine.ITEM_COIN, false, needed: coins + 1));
        Until(() => game.Shows("2,000"));
        Assert.True(game.Shows(LocalizationManager.Get(800800012))); // short of coins
        game.TapText("2,000");
        Until(() => game.Windows.IsWindowOpened(nameof(UIMallPurchaseConfirmWindow)));
        game.TapText("Buy");
        game.TapText("Buy"); // the window is on its way out
        Until(() => game.Windows.IsWindowOpened(ZDefine.WINDOW_MALL_REWARD));
        // Two taps on "Buy", but one purchase: 2000 coins more and 20 stones less.
        Assert.Equal((coins + 2000, stones - 20), (ZClient.Account.Coin, ZClient.Account.Stone));
        game.Close(game.Windows.TopWindow!);
        Assert.True(game.Shows(LocalizationManager.Get(800800015))); // enough now

        game.TapText("50,000"); // 450 are needed, 480 are there
        Until(() => game.Windows.IsWindowOpened(nameof(UIMallPurchaseConfirmWindow)));
        game.TapText("Buy");
        Until(() => game.Windows.IsWindowOpened(ZDefine.WINDOW_MALL_REWARD));
        game.Close(game.Windows.TopWindow!);
        game.TapText("50,000");
        Until(() => game.Shows(LocalizationManager.Get(800800013))); // duskstone now
        // Both purchases together: 2000 + 50,000 coins for 20 + 450 stones. The third try finds 30
        // stones left and must not change the sums.
        Assert.Equal((coins + 52_000, stones - 470), (ZClient.Account.Coin, ZClient.Account.Stone));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_lobby_may_end_while_the_shop_is_being_filled()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        // From one frame to eleven, so that the lobby ends at a different stage of the filling
        // each time.
        for (int frames = 1; frames < 12; frames++)
        {
            game.Do(() => ZUtility.ShowMallGeneralContentWindow(ZDefine.ITEM_COIN, false));
            game.Step(frames);
            game.EnterLobby();
        }

        // Gives work left over from the last round the time to fail before the errors are counted.
        game.Wait(1);
        Assert.Empty(game.Errors);
    }
}
