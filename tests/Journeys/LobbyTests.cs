using System.Diagnostics;
using System.Text.Json;
using Zentor.Workbench.Commands;

namespace Zentor.Journeys.Tests;

/// <summary>Plays the real program, servers included. The pictures stay in artifacts/journeys.</summary>
public sealed class LobbyTests : IDisposable
{
    private readonly TestDisplay _display = new();
    private readonly string _data = Directory.CreateTempSubdirectory("zentor-journey-").FullName;

    public void Dispose()
    {
        _display.Dispose();
        Directory.Delete(_data, recursive: true);
    }

    [Fact]
    public void A_player_walks_through_the_lobby_and_finds_it_again()
    {
        Play("first-evening", "--lang", "en_us");
        string player = PlayerID();
        Play("next-evening", "--lang", "zh_tw");
        Assert.Equal(player, PlayerID());
    }

    [Fact]
    public void A_damaged_saved_game_is_put_aside_and_kept()
    {
        string file = Path.Combine(_data, "servers", "players.db");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, new string('?', 5000));
        Play("damaged-save", "--lang", "en_us");
        Assert.Equal(5000, new FileInfo(file + ".damaged-1").Length);
    }

    [Fact]
    public void Windows_stack_and_questions_get_their_answers() => Play("windows", "--lang", "en_us");

    /// <summary>Each start is a program of its own, as it is for players.</summary>
    private void Play(string script, params string[] more)
    {
        string shots = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "..", "..", "..", "journeys", script));
        using Process game = Process.Start(new ProcessStartInfo("dotnet",
        [
            typeof(DriveCommand).Assembly.Location, "drive", Path.Combine(AppContext.BaseDirectory, "Scripts", script + ".txt"),
            "--data", _data, "--shots", shots, "--size", "450x800", .. more,
        ]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        Task<string> errors = game.StandardError.ReadToEndAsync();
        string log = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        Assert.True(game.ExitCode == 0, $"{errors.Result}\n{log}");
    }

    private string PlayerID()
    {
        using JsonDocument saved = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(_data, "preferences.json")));
        return saved.RootElement.GetProperty("Texts").GetProperty("Game.Account.ShowID").GetString()!;
    }
}
