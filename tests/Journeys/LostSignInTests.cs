namespace Zentor.Journeys.Tests;

public sealed class LostSignInTests
{
    private static readonly string[] _identity = ["device", "preferences.json", "preferences.json.copy"];

    /// <summary>Everything by which the game knows its player is gone, then the saved game too.</summary>
    [Fact]
    public void A_player_is_never_replaced_by_a_new_one_without_a_word()
    {
        using var game = new DrivenGame();
        game.Play("signing-on-elsewhere", "--lang", "en_us");
        string player = game.PlayerID;
        Array.ForEach(_identity, name => File.Delete(Path.Combine(game.Data, name)));
        game.Play("lost-sign-in", "--lang", "en_us");
        Assert.Equal(player, game.PlayerID);

        Directory.Delete(Path.Combine(game.Data, "servers"), recursive: true);
        game.Play("lost-game", "--lang", "en_us");
    }
}
