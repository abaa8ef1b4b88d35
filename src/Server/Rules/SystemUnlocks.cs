using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Rules;

/// <summary>The parts of the lobby that are open to a player.</summary>
public sealed class SystemUnlocks(AllDataSheet design, Conditions conditions)
{
    /// <summary>What the player has reached and doesn't have yet.</summary>
    public IEnumerable<long> Due(Player player)
    {
        HashSet<long> open = [.. (player.Account.SystemUnlocks ?? []).Select(id => id.ID)];
        return design.SystemUnlock.Where(system => !open.Contains(system.Key) && conditions.Holds(player, system.Value.UnlockID)).Select(system => system.Key);
    }

    /// <summary>
    /// Opens those that wait for the servers. Until the tutorial has ended it opens them itself, step by step, or a new player
    /// would be greeted by a window for each.
    /// </summary>
    public void OpenReached(Player player)
    {
        if (player.Account.Tutorial_Steps < ZDefine.GUIDE_FINISHED_STEP)
            return;
        foreach (long id in Due(player).Where(id => design.SystemUnlock[id].ServerCheck).ToArray())
            Add(player, id);
    }

    /// <summary>A system that the design data doesn't know holds nobody back.</summary>
    public bool IsOpen(Player player, long id) => !design.SystemUnlock.ContainsKey(id) || player.Account.SystemUnlocks?.Any(open => open.ID == id) == true;

    /// <summary>The client reads nothing but the number, which is the system's design id.</summary>
    public void Add(Player player, long id)
    {
        if (player.Account.SystemUnlocks?.Any(open => open.ID == id) != true)
            player.Account.SystemUnlocks = [.. player.Account.SystemUnlocks ?? [], new CoreID(Networking.SystemUnlock.Category, id)];
    }
}
