/*
 * Plays one script, starting in English unless JOURNEYS_LANGUAGE names another language.
 */
namespace Zentor.Journeys.Tests;

public sealed class OptionsTests
{
    [Fact]
    public void Settings_are_kept_and_another_language_begins_with_a_restart()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("options");
    }
}
