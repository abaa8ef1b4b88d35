using Zentor.Networking;

namespace Zentor.Server.Tests;

public sealed class LoginTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Device_gets_a_player_and_finds_the_same_one_after_a_restart()
    {
        string code, name;
        long id;
        await using (LocalServers servers = LocalServers.Start(_folder, Rows.Design))
        {
            using Device device = new Device(servers.LoginAddress).Enter();
            (code, id, name) = (device.Code, device.AccountID, device.Account.ShowID);
            Assert.NotEmpty(device.Account.AirplaneBackpack!);
        }

        await using (LocalServers servers = LocalServers.Start(_folder, Rows.Design))
        {
            using Device device = new Device(servers.LoginAddress) { Code = code }.Enter();
            Assert.Equal((id, name), (device.AccountID, device.Account.ShowID));
            Assert.All(device.Account.AirplaneBackpack!, aircraft => Assert.NotNull(device.Store.getCoreObject(aircraft)));
        }
    }
}
