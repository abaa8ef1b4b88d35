/*
 * Checks the energy window's purchases and films against the account's energy and stones. Both
 * tests give the player 1000 stones on the server first, so that no purchase fails for want of
 * them.
 */
using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Windows.Tests.Activities;

public sealed class EnergyTests
{
    [Fact]
    public void Each_charge_of_a_day_costs_more_than_the_one_before_and_what_its_button_says()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        game.Servers.Patron.Give(ZClient.Account!.ID.ID, ZDefine.ITEM_STONE, 1000);
        // Give changes only the server's side, so the client fetches the new amount before the
        // loop takes its first figures.
        game.Run(() => ZClient.Instance!.GetPlayerUpdate());
        int gain = 0;
        foreach (int price in new[] { 30, 60, 90 })
        {
            (int energy, int stones) = (ZClient.Account.ActionPoint, ZClient.Account.Stone);
            UIEnergyChargingWindow pump = game.Open<UIEnergyChargingWindow>();
            // The task is taken before the tap and must still be open then, so that only the
            // purchase can complete it.
            Task<bool> finish = pump.WaitFinish();
            Assert.Equal($"{price}", game.Find("OptionItemChargeByPurchase/RBButton").GetBelow<UIText>()!.Text);
            Assert.False(finish.IsCompleted);
            game.Tap("OptionItemChargeByPurchase/RBButton");
            game.Run(() => finish);
            // The first charge sets the gain and the later ones must match it. A gain of 0 would
            // be measured anew in each pass and make the comparison true by itself, which is why
            // it is checked after the loop.
            gain = gain > 0 ? gain : ZClient.Account.ActionPoint - energy;
            Assert.Equal((energy + gain, stones - price), (ZClient.Account.ActionPoint, ZClient.Account.Stone));
        }

        Assert.True(gain > 0);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_new_day_brings_its_films_and_its_price_to_the_open_window()
    {
        using var game = new HeadlessGame();
        MovedClock clock = MovedClock.On(DayOfWeek.Wednesday);
        game.SignIn(clock);
        game.Servers.Patron.Give(ZClient.Account!.ID.ID, ZDefine.ITEM_STONE, 1000);
        // One film and one purchase are used up first, so the window shows 2 of 3 films and the
        // second price, 60. The new day has to bring back 3 of 3 and 30 without the window being
        // reopened.
        game.Run(() => ZClient.Instance!.GetAD_Reward(EADRewardType.AP));
        game.Run(() => ZClient.Instance!.Synthesis(ZDefine.ITEM_ENERGY_CHARGING_BY_STONE));
        game.Open<UIEnergyChargingWindow>();
        Assert.True(game.Shows("2 of 3") && game.Shows("60"));
        clock.Pass(TimeSpan.FromDays(1));
        game.BeginDay();
        game.Run(() => Wait.Until(() => game.Shows("3 of 3")));
        Assert.Equal("30", game.Find("OptionItemChargeByPurchase/RBButton").GetBelow<UIText>()!.Text);
    }
}
