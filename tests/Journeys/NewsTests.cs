/*
 * Plays two scripts about the lobby's marks, each in a new folder and with the tutorial already
 * behind the player.
 */
namespace Zentor.Journeys.Tests;

public sealed class NewsTests
{
    [Fact]
    public void Marks_lead_to_what_waits_and_go_out_on_the_whole_way()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("news");
    }

    [Fact]
    public void No_tap_is_lost_to_a_mark_after_the_login()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("first-taps");
    }
}
