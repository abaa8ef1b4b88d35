/*
 * Plays the script "warehouse"; a failure comes out of PlayInLobby.
 */
namespace Zentor.Journeys.Tests;

public sealed class WarehouseTests
{
    [Fact]
    public void What_is_sold_is_gone_and_paid_for()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("warehouse");
    }
}
