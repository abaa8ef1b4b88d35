/*
 * Plays the script "windows" in the lobby; a failure comes out of PlayInLobby.
 */
namespace Zentor.Journeys.Tests;

public sealed class WindowStackTests
{
    [Fact]
    public void Windows_stack_and_questions_get_their_answers()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("windows");
    }
}
