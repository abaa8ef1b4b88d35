namespace Zentor.Journeys.Tests;

public sealed class SeasonTests
{
    [Fact]
    public void A_season_is_flown_bought_collected_and_followed_by_the_next()
    {
        using var game = new DrivenGame();
        game.Play("season", "--lang", "en_us", "--seed", "1", "--tutorial", "10000");
    }
}
