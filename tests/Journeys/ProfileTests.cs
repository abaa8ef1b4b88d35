/*
 * Plays one script in a fresh folder that Dispose deletes again.
 */
namespace Zentor.Journeys.Tests;

public sealed class ProfileTests
{
    [Fact]
    public void A_player_is_promoted_and_gets_their_medals_and_letters()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("profile");
    }
}
