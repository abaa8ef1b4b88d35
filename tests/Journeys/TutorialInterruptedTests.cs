/*
 * Plays the script "tutorial-interrupted" through Play, not PlayInLobby, with fixed seed and
 * language.
 */
namespace Zentor.Journeys.Tests;

public sealed class TutorialInterruptedTests
{
    [Fact]
    public void Whoever_is_cut_off_at_any_step_is_led_on_from_there()
    {
        using var game = new DrivenGame();
        game.Play("tutorial-interrupted", "--seed", "1", "--lang", "en_us");
    }
}
