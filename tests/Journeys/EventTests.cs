/*
 * Runs two event scripts in programs of their own; each test passes when its program ends with
 * exit code 0.
 */
namespace Zentor.Journeys.Tests;

public sealed class EventTests
{
    [Fact]
    public void An_event_is_flown_from_its_page_to_its_result()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("event");
    }

    [Fact]
    public void An_endless_run_counts_as_soon_as_its_player_gives_up()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("closed-after-run");
    }
}
