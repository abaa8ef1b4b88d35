using Zentor.Game.Client;
using Zentor.Networking;

namespace Zentor.Windows.Tests;

public sealed class MedalTests
{
    [Fact]
    public void A_medal_for_minutes_has_a_bar_that_counts_seconds()
    {
        using var game = new HeadlessGame();
        game.SignIn();
        const long lasted = 32013001; // its first grade asks for two minutes
        AchievementEntity medal = ZClient.Account!.Achievements!.Select(id => AchievementEntity.Resolve(id.ID)!).Single(medal => medal.Template == lasted);
        game.Do(() => medal.Value = 110);
        var item = new ZMedalGridItemData();
        item.Assign(medal, medal.ID.ID);
        Assert.Equal((1, 2, 110 / 120f), (item.Step, item.TotalStep, item.Progress));
    }
}
