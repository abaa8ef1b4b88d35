/*
 * Plays two evenings on one data folder, the second in another language, and expects the same
 * player ID after both.
 */
namespace Zentor.Journeys.Tests;

public sealed class LobbyTests
{
    [Fact]
    public void A_player_walks_through_the_lobby_and_finds_it_again()
    {
        using var game = new DrivenGame();
        game.PlayInLobby("first-evening");
        string player = game.PlayerID;
        game.Play("next-evening", "--lang", "zh_tw", "--seed", "1");
        Assert.Equal(player, game.PlayerID);
    }
}
