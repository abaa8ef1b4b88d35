/*
 * Plays two campaign scripts, each from an empty folder, so the order in which they run doesn't
 * matter.
 */
namespace Zentor.Journeys.Tests;

public sealed class CampaignTests
{
    [Fact]
    public void A_player_flies_from_stage_to_stage_until_it_goes_wrong()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("campaign");
    }

    [Fact]
    public void A_flight_is_won_before_its_banner_comes()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("closed-at-victory");
    }
}
