/*
 * Starts peer.py against a SmallServer and compares all that it prints: a login, the player's
 * state and a purchase that leaves 70 of 100 coins. The script gets the port as an argument and
 * the schemas through its input, one field to a line.
 */
using System.Diagnostics;

namespace Zentor.Networking.Tests;

public sealed class OtherLanguageTests
{
    [Fact]
    public async Task Script_that_knows_only_the_bytes_gets_the_same_answers()
    {
        await using var server = new SmallServer();
        using Process script = Process.Start(new ProcessStartInfo("python3")
        {
            ArgumentList = { Path.Combine(AppContext.BaseDirectory, "peer.py"), new Uri(server.Address).Port.ToString() },
            Environment = { ["PYTHONUTF8"] = "1" },
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        foreach (CoreSchema schema in Stores.New().Schemas)
            foreach (CoreSchemaElement field in schema.ElementsDesc.Values)
                await script.StandardInput.WriteLineAsync($"{schema.Category} {field.Name} {(int)field.Type}");
        script.StandardInput.Close();

        // Both outputs are read at the same time, since a full pipe would hold the script up.
        Task<string> errors = script.StandardError.ReadToEndAsync();
        string said = await script.StandardOutput.ReadToEndAsync();

        // Compared first, so that a failing script shows its own error.
        Assert.Equal("", await errors);
        Assert.Equal(
            $"""
            login 0 {SmallServer.ServerTime} 5 A1
            player 0 Čáp 100 {SmallServer.Aircraft} {SmallServer.Aircraft + 1}
            bought 0 [('Item', 50, 30)] 70

            """, said);
    }
}
