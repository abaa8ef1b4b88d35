/*
 * Plays "hangar" and requires its last two tally lines to match.
 */
namespace Zentor.Journeys.Tests;

public sealed class HangarTests
{
    [Fact]
    public void An_evening_in_the_hangar_is_paid_once_and_lasts()
    {
        using var game = new DrivenGame();
        game.PlayAndFindAllTheNextDay("hangar");
    }
}
