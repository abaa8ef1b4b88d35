namespace Zentor.Journeys.Tests;

public sealed class LobbyTests : IDisposable
{
    private readonly DrivenGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_player_walks_through_the_lobby_and_finds_it_again()
    {
        _game.Play("first-evening", "--lang", "en_us", "--seed", "1", "--tutorial", "10000");
        string player = _game.PlayerID;
        _game.Play("next-evening", "--lang", "zh_tw", "--seed", "1");
        Assert.Equal(player, _game.PlayerID);
    }

    [Fact]
    public void A_damaged_saved_game_is_put_aside_and_kept()
    {
        string file = Path.Combine(_game.Data, "servers", "players.db");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, new string('?', 5000));
        _game.Play("damaged-save", "--lang", "en_us", "--seed", "1");
        Assert.Equal(5000, new FileInfo(file + ".damaged-1").Length);
    }

    [Fact]
    public void A_bought_aircraft_arrives_and_is_there_the_next_day() => _game.Play("new-aircraft", "--lang", "en_us", "--seed", "1", "--tutorial", "10000");

    [Fact]
    public void Windows_stack_and_questions_get_their_answers() => _game.Play("windows", "--lang", "en_us", "--seed", "1", "--tutorial", "10000");

    [Fact]
    public void Settings_are_kept_and_another_language_begins_with_a_restart() => _game.Play("options", "--lang", "en_us", "--seed", "1", "--tutorial", "10000");
}
