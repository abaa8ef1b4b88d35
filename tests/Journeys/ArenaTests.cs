/*
 * Plays two arena scripts, each in a player's folder of its own, so neither race sees what the
 * other saved.
 */
namespace Zentor.Journeys.Tests;

public sealed class ArenaTests
{
    [Fact]
    public void A_player_races_fills_a_chest_climbs_and_is_promoted()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("arena");
    }

    [Fact]
    public void A_lost_race_counts_before_its_banner_is_pressed()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("closed-after-race");
    }
}
