using System.Net;
using System.Text.Json.Nodes;
using Zentor.Core;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server;

/// <summary>
/// Plays a first login on servers and an account of its own, in memory. Code runs many times slower the first time; this way the
/// player doesn't wait for it.
/// </summary>
public static class Rehearsal
{
    private static readonly TimeSpan _limit = TimeSpan.FromSeconds(5);

    /// <summary>Ends with the program at the latest. An error here means nothing for the real servers.</summary>
    /// <param name="settings">Those of the real servers.</param>
    public static Task Start(ServerSettings settings) => Task.Run(async () =>
    {
        try
        {
            await Play(settings with
            {
                Folder = StateFile.InMemory,
                Address = IPAddress.Loopback,
                LoginPort = 0,
                LobbyPort = 0,
                Manifest = null,
            });
        }
        catch (Exception error)
        {
            Log.Info($"The first login may take a moment: {error.Message}");
        }
    });

    private static async Task Play(ServerSettings settings)
    {
        await using LocalServers servers = LocalServers.Start(settings);
        var device = new JsonObject { ["uid"] = "rehearsal" };
        using (var channel = new Channel(servers.LoginAddress, new CoreObjectManager()))
        using (var login = new ZentorLoginClient(channel))
        {
            await channel.ConnectAsync(_limit, _limit);
            device["rcode"] =
                JsonNode.Parse((await login.GetRCode(new(0, 0, device.ToJsonString()))).Result.JsonData)!["rcode"]!.GetValue<string>();
            await login.MemberLogin(new(0, 0, device.ToJsonString()));
        }

        using (var channel = new Channel(servers.LobbyAddress, Players.NewStore()))
        using (var lobby = new ZentorClient(channel))
        {
            await channel.ConnectAsync(_limit, _limit);
            NetLoginAck player = await lobby.GameLogin(new(default, device["rcode"]!.GetValue<string>(), "rehearsal", "", false));
            await lobby.GetPlayerInfo(new(default, player.AccId, 0, ""));
        }
    }
}
