/*
 * Plays one lobby script, whose failing exit code fails the test.
 */
namespace Zentor.Journeys.Tests;

public sealed class BoardsTests
{
    [Fact]
    public void Boards_show_places_shares_and_winners()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("boards");
    }
}
