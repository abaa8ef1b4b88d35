/*
 * Plays its script with a fixed seed, so the battles repeat each time.
 */
namespace Zentor.Journeys.Tests;

public sealed class ExpressTests
{
    [Fact]
    public void Four_flights_at_once_are_paid_and_rewarded_on_both_pages()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("express");
    }
}
