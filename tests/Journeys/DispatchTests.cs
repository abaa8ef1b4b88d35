/*
 * Plays one script for a new player beyond the tutorial.
 */
namespace Zentor.Journeys.Tests;

public sealed class DispatchTests
{
    [Fact]
    public void Crews_fly_on_while_the_game_is_closed()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("dispatch");
    }
}
