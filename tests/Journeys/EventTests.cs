namespace Zentor.Journeys.Tests;

public sealed class EventTests
{
    [Fact]
    public void An_event_is_flown_from_its_page_to_its_result()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("event");
    }
}
