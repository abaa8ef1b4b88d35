/*
 * Flies with a fixed seed, so the battles repeat, and starts beyond the tutorial.
 */
namespace Zentor.Journeys.Tests;

public sealed class NextFlightsTests
{
    [Fact]
    public void A_player_flies_again_and_again_until_it_goes_wrong()
    {
        using var game = new DrivenGame();
        game.Play("next-flights", "--seed", "1", "--lang", "en_us", "--tutorial", "10000");
    }
}
