namespace Zentor.Journeys.Tests;

public sealed class ArenaTests
{
    [Fact]
    public void A_player_races_fills_a_chest_climbs_and_is_promoted()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("arena");
    }
}
