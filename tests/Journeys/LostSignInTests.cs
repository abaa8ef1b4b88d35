/*
 * Follows a player whose sign-in data are lost or changed between two starts of the game.
 * DrivenGame keeps one folder across the scripts, so the tests edit its files while no game runs
 * and compare the PlayerID from before and after. The order of the scripts matters, since each
 * goes on from what the last one left.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Server;

namespace Zentor.Journeys.Tests;

public sealed class LostSignInTests
{
    private static readonly string[] _identity = ["device", "preferences.json", "preferences.json.copy"];

    /// <summary>First the files with the sign-in are lost, then also the saved game.</summary>
    [Fact]
    public void A_player_is_never_replaced_by_a_new_one_without_a_word()
    {
        using var game = new DrivenGame();
        game.Play("signing-on-elsewhere", "--lang", "en_us");
        string first = game.PlayerID;
        game.Play("leaving", "--lang", "en_us");
        Assert.NotEqual(first, game.PlayerID);
        // The script has changed the player, so the ID to find again is read anew.
        string player = game.PlayerID;
        // The folder "servers" stays, so the saved game can still tell who played.
        Array.ForEach(_identity, name => File.Delete(Path.Combine(game.Data, name)));
        game.Play("lost-sign-in", "--lang", "en_us");
        Assert.Equal(player, game.PlayerID);

        Directory.Delete(Path.Combine(game.Data, "servers"), recursive: true);
        game.Play("lost-game", "--lang", "en_us");
    }

    /// <summary>Earlier versions kept one code, that of the servers which were played on last. And the host's address may change.</summary>
    [Fact]
    public async Task Who_played_elsewhere_goes_on_there_with_another_version_or_address()
    {
        using var game = new DrivenGame();
        // These servers run in the test's own process and outlast each start of the game.
        await using LocalServers servers = LocalServers.Start(Path.Combine(game.Data, "elsewhere"),
            AllDataSheet.Parser.ParseFrom(await File.ReadAllBytesAsync(Path.Combine(ContentFolder.Find(), "ZentorDocument"))));
        string[] options = ["--lang", "en_us", "--login", servers.LoginAddress];
        game.Play("signing-on-elsewhere", options);
        string player = game.PlayerID, file = Path.Combine(game.Data, "preferences.json"),
            key = $"Network.RCode@{new Uri(servers.LoginAddress).Authority}";
        string saved = await File.ReadAllTextAsync(file);
        Assert.Contains(key, saved);
        await File.WriteAllTextAsync(file, saved.Replace(key, "Network.RCode", StringComparison.Ordinal));
        game.Play("known-elsewhere", options);
        Assert.Equal(player, game.PlayerID);
        saved = await File.ReadAllTextAsync(file);
        // Puts a code for another host ahead of the real one, so that the game has two to choose
        // from.
        await File.WriteAllTextAsync(file,
            saved.Replace($"\"{key}\"", $"\"Network.RCode@friend\": \"other\", \"{key}\"", StringComparison.Ordinal));
        // The same servers and port under another host name, which no longer matches the address
        // in the saved key.
        options[^1] = servers.LoginAddress.Replace("127.0.0.1", "localhost", StringComparison.Ordinal);
        game.Play("known-by-another-address", options);
        Assert.Equal(player, game.PlayerID);
    }
}
