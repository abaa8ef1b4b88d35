using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>The parts of the lobby that are open to a player.</summary>
public static class SystemUnlocks
{
    /// <summary>The client reads nothing but the number, which is the system's design id.</summary>
    public static void Add(Player player, long id) =>
        player.Account.SystemUnlocks = [.. player.Account.SystemUnlocks ?? [], new CoreID(Networking.SystemUnlock.Category, id)];
}
