/*
 * Plays "base" and requires the last two tallies it prints to be equal.
 */
namespace Zentor.Journeys.Tests;

public sealed class BaseTests
{
    [Fact]
    public void Every_house_of_the_base_has_something_to_do()
    {
        using var game = new DrivenGame();
        game.PlayAndFindAllTheNextDay("base");
    }
}
