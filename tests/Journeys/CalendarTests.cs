/*
 * Plays days that count from DrivenGame's fixed beginning, not from today.
 */
namespace Zentor.Journeys.Tests;

public sealed class CalendarTests
{
    [Fact]
    public void Each_day_brings_its_reward_once()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("calendar");
    }
}
