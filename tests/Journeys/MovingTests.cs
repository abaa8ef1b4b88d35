using Zentor.Design;
using Zentor.Engine;
using Zentor.Server;
using Zentor.Server.State;

namespace Zentor.Journeys.Tests;

public sealed class MovingTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-servers-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Two machines, each with a folder of its own, on the same servers.</summary>
    [Fact]
    public async Task An_account_moves_to_another_machine_with_its_code()
    {
        const long Moved = 1;
        await using LocalServers servers = LocalServers.Start(new ServerSettings
        {
            Folder = _folder, Design = AllDataSheet.Parser.ParseFrom(await File.ReadAllBytesAsync(Path.Combine(ContentFolder.Find(), "ZentorDocument"))), FirstTutorialStep = 10000,
        });
        string[] options = ["--lang", "en_us", "--login", servers.LoginAddress];
        (string, int, int, int) Wealth() => servers.Patron.Look(Moved, player => (player.Account.PlayerName!, player.Account.Level, player.Account.Coin, player.Account.AirplaneBackpack!.Count));

        using var first = new DrivenGame();
        first.Play("signing-on-elsewhere", options);
        servers.Patron.Endow(Moved);
        (string, int, int, int) before = Wealth();
        string code = first.Play("moving-out", options).Single(line => line.StartsWith("told: ", StringComparison.Ordinal))[6..].Trim();

        string scripts = Path.Combine(AppContext.BaseDirectory, "Scripts");
        await File.WriteAllTextAsync(Path.Combine(scripts, "moved.txt"), (await File.ReadAllTextAsync(Path.Combine(scripts, "moving-in.txt"))).Replace("CODE", code, StringComparison.Ordinal));
        using var second = new DrivenGame();
        second.Play("moved", options);
        Assert.Equal(servers.Patron.Look(Moved, player => player.Account.ShowID), second.PlayerID);
        Assert.Equal(before, Wealth());
    }
}
