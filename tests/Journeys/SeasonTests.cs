/*
 * Hands the scripts "season" and "second-helping" to a DrivenGame; nothing is asserted here, so a
 * failure has to come out of PlayInLobby.
 */
namespace Zentor.Journeys.Tests;

public sealed class SeasonTests
{
    [Fact]
    public void A_season_is_flown_bought_collected_and_followed_by_the_next()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("season");
    }

    [Fact]
    public void Film_is_paid_once_though_the_program_ends_before_its_reward_comes()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("second-helping");
    }
}
