/*
 * Plays "new-aircraft" from an empty folder, with the same arguments that PlayInLobby would pass.
 */
namespace Zentor.Journeys.Tests;

public sealed class NewAircraftTests
{
    [Fact]
    public void A_bought_aircraft_arrives_and_is_there_the_next_day()
    {
        using var game = new DrivenGame();
        game.Play("new-aircraft", "--lang", "en_us", "--seed", "1", "--tutorial", "10000");
    }
}
