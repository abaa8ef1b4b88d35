/*
 * Puts 5000 question marks where the servers keep their saved game before the first start, then
 * expects a file of the same length under ".damaged-1".
 */
namespace Zentor.Journeys.Tests;

public sealed class DamagedSaveTests
{
    [Fact]
    public void A_damaged_saved_game_is_put_aside_and_kept()
    {
        using var game = new DrivenGame();
        string file = Path.Combine(game.Data, "servers", "players.db");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, new string('?', 5000));
        game.Play("damaged-save", "--lang", "en_us", "--seed", "1");
        Assert.Equal(5000, new FileInfo(file + ".damaged-1").Length);
    }
}
