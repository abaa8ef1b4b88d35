/*
 * Checks the films that pay for energy: when the reward is given, how often, and what ends a film
 * without one. Watch does a whole round, from opening the energy window to its closing, and its
 * argument decides what happens during the film. ActionPoint and ADRewardCount_AP are compared
 * with the figures from the start.
 */
using Zentor.Game.Client;
using Zentor.Game.Platform;

namespace Zentor.Windows.Tests.Activities;

public sealed class FilmTests
{
    [Fact]
    public void Film_pays_for_energy_three_times_a_day_and_only_when_it_was_seen_to_its_end()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        void Until(Func<bool> holds)
        {
            game.Run(() => Wait.Until(holds));
            game.Wait(0.5); // a window takes taps only after its opening movement
        }

        // The energy window hides itself after a skipped film as well as after a full one, so its
        // closing ends both kinds of round.
        void Watch(Action during)
        {
            UIEnergyChargingWindow pump = game.Open<UIEnergyChargingWindow>();
            game.Tap("OptionItemChargeByAD/RBButton");
            Assert.True(OrreryAdsHelper.isShowing);
            during();
            Until(() => !pump.Object.ActiveSelf);
        }

        int energy = ZClient.Account!.ActionPoint;
        Watch(() => game.Tap("Film/skip"));
        Assert.Equal((energy, 0), (ZClient.Account.ActionPoint, ZClient.Account.ADRewardCount_AP));
        // Time without the focus does not count. The film still runs after 3 and 5 seconds, and
        // ends only with the 2.2 that follow: 3 + 2.2 makes the same 5.2 as in the later rounds.
        Watch(() =>
        {
            game.Wait(3);
            game.Do(() => Device.TellFocus(false)); // the player looks elsewhere
            game.Wait(5);
            Assert.True(OrreryAdsHelper.isShowing);
            game.Do(() => Device.TellFocus(true));
            game.Wait(2.2);
        });
        Assert.Equal((energy + 20, 1), (ZClient.Account.ActionPoint, ZClient.Account.ADRewardCount_AP));
        // Each film adds 20, so the third leaves the energy at 60 above the start and the count at
        // 3.
        for (int i = 2; i <= 3; i++)
        {
            Watch(() => game.Wait(5.2));
            Assert.Equal((energy + 20 * i, i), (ZClient.Account.ActionPoint, ZClient.Account.ADRewardCount_AP));
        }

        // The fourth attempt does not go through Watch, which insists on a running film.
        game.Open<UIEnergyChargingWindow>();
        game.Tap("OptionItemChargeByAD/RBButton");
        Assert.False(OrreryAdsHelper.isShowing);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Unknown_placement_has_no_film()
    {
        using var game = new HeadlessGame();
        List<string> told = [];
        // The caller hears of it through failed alone. IsReady speaks for the helper as a whole
        // and stays true, while IsAdAvailable answers for the single placement.
        game.Do(() => OrreryAdsHelper.ShowAd("banner", failed: () => told.Add("failed"), onContinue: () => told.Add("continue")));
        Assert.Equal((true, false, false), (OrreryAdsHelper.IsReady(), OrreryAdsHelper.IsAdAvailable("banner"), OrreryAdsHelper.isShowing));
        Assert.Equal(["failed"], told);
    }

    [Fact]
    public void A_restart_ends_the_film_without_its_reward()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        int energy = ZClient.Account!.ActionPoint;
        game.Open<UIEnergyChargingWindow>();
        game.Tap("OptionItemChargeByAD/RBButton");
        Assert.True(OrreryAdsHelper.isShowing);
        game.Do(() => new ZentorEventArgs(EGameEvent.GAME_RESTART).SendEvent());
        game.Wait(0.1);
        Assert.False(OrreryAdsHelper.isShowing);
        // Six seconds are longer than a full film, so one that secretly went on would have paid by
        // now.
        game.Wait(6);
        Assert.Equal(energy, ZClient.Account.ActionPoint);
    }
}
