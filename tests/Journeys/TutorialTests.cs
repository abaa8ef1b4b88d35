/*
 * Plays the script "tutorial" through Play, not PlayInLobby, with fixed seed and language.
 */
namespace Zentor.Journeys.Tests;

public sealed class TutorialTests
{
    [Fact]
    public void Somebody_new_is_led_from_the_first_flight_to_the_open_lobby()
    {
        using var game = new DrivenGame();
        game.Play("tutorial", "--seed", "1", "--lang", "en_us");
    }
}
