/*
 * Moves one account between three DrivenGames, which stand for the machines and log into the same
 * servers in this process. Each move plays "moving-out" on the old machine, takes the code that it
 * prints and writes it into a script for the new one. Wealth asks the servers directly, so the
 * comparison doesn't rely on what a game shows.
 */
using Zentor.Design;
using Zentor.Engine;
using Zentor.Server;

namespace Zentor.Journeys.Tests;

public sealed class MovingTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-servers-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Three machines with the same servers, each with a folder of its own. On one another player has played, one is new.
    /// </summary>
    [Fact]
    public async Task An_account_moves_to_another_machine_with_its_code()
    {
        // The first account on these empty servers, made when the first game signs on.
        const long Moved = 1;
        await using LocalServers servers = LocalServers.Start(new ServerSettings
        {
            Folder = _folder,
            Design = AllDataSheet.Parser.ParseFrom(await File.ReadAllBytesAsync(Path.Combine(ContentFolder.Find(), "ZentorDocument"))),
            FirstTutorialStep = 10000,
        });
        string[] options = ["--lang", "en_us", "--login", servers.LoginAddress];
        (string, int, int, int) Wealth() => servers.Patron.Look(Moved,
            player => (player.Account.PlayerName!, player.Account.Level, player.Account.Coin, player.Account.AirplaneBackpack!.Count));

        using var first = new DrivenGame("-to-move"); // others sign on elsewhere at the same time
        first.Play("signing-on-elsewhere", options);
        // Comes after the sign-on that makes the account, and before its wealth is noted for
        // comparison.
        servers.Patron.Endow(Moved);
        (string, int, int, int) before = Wealth();
        using var second = new DrivenGame();
        await Move(first, second, "moving-in");
        Assert.Equal(before, Wealth());
        using var third = new DrivenGame();
        await Move(second, third, "moving-in-at-once");
        Assert.Equal(before, Wealth());

        async Task Move(DrivenGame from, DrivenGame to, string script)
        {
            // The range cuts off the six characters of "told: ", so "told: AB12" gives "AB12".
            // Single fails unless exactly one such line was printed.
            string code = from.Play("moving-out", options).Single(line => line.StartsWith("told: ", StringComparison.Ordinal))[6..].Trim();
            string scripts = Path.Combine(AppContext.BaseDirectory, "Scripts");
            // Each move overwrites the same moved.txt, so the moves have to run one after the
            // other.
            await File.WriteAllTextAsync(Path.Combine(scripts, "moved.txt"),
                (await File.ReadAllTextAsync(Path.Combine(scripts, $"{script}.txt"))).Replace("CODE", code, StringComparison.Ordinal));
            to.Play("moved", options);
            // The new machine must now show the moved account, not a player of its own.
            Assert.Equal(servers.Patron.Look(Moved, player => player.Account.ShowID), to.PlayerID);
        }
    }
}
