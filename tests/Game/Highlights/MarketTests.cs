using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Highlights;
using Zentor.Game.Rules;
using Zentor.Networking;

namespace Zentor.Game.Tests.Highlights;

public sealed class MarketTests
{
    [Fact]
    public void A_market_that_has_closed_has_no_mark()
    {
        const string stock = "Shop.Package.37000110.Refresh";
        MovedClock clock = MovedClock.On(DayOfWeek.Saturday);
        using var game = new HeadlessGame();
        ZUtility.ResetCache();
        game.SignIn(clock);
        game.Run(() => ZClient.Instance!.SetTutorialSteps(ETutorialStepsType.ETutorialStepsType_Steps, 10_000, 0));
        game.Do(AccountChangedMonitor.Instance!.Setup);
        game.Run(ZUtility.InitHighlightInfo);
        Expect(0);
        Later(7);
        Expect(1);
        Later(2);
        Expect(0);

        void Later(int days)
        {
            clock.Pass(TimeSpan.FromDays(days));
            game.Run(() => ZClient.Instance!.GetPlayerUpdate()); // brings the servers' time
            game.BeginDay();
            game.Wait(2);
        }

        void Expect(int count) => Assert.Equal(count, game.Run(() => Highlight.Manager.Instance!.Check(stock)));
    }
}
