/*
 * Plays "aircraft-parts" for a new player beyond the tutorial; the workbench's exit code decides
 * the result.
 */
namespace Zentor.Journeys.Tests;

public sealed class AircraftPartsTests
{
    [Fact]
    public void Whatever_breaks_an_aircraft_stays_as_strong_as_it_was_made()
    {
        using var game = new DrivenGame();
        game.Play("aircraft-parts", "--lang", "en_us", "--seed", "1", "--tutorial", "10000");
    }
}
