using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Rules;

/// <summary>The parts of the lobby that are open to a player.</summary>
public sealed class SystemUnlocks(AllDataSheet design, Conditions conditions)
{
    /// <summary>Parts of the game whose conditions the player meets and that aren't open yet.</summary>
    public IEnumerable<long> Due(Player player)
    {
        HashSet<long> open = [.. (player.Account.SystemUnlocks ?? []).Select(id => id.ID)];
        return design.SystemUnlock
            .Where(system => !open.Contains(system.Key)
                && conditions.Holds(player, system.Value.UnlockID) && HasFlight(player, system.Value.UnlockID))
            .Select(system => system.Key);
    }

    /// <summary>
    /// Opens the parts that the servers open. During the tutorial that is only the next chapter: a new player would otherwise be greeted by
    /// a window for each, and the tutorial's end opens them all.
    /// </summary>
    public void OpenReached(Player player)
    {
        bool learns = player.Account.Tutorial_Steps < ZDefine.GUIDE_FINISHED_STEP;
        foreach (long id in Due(player).Where(id => design.SystemUnlock[id] is { ServerCheck: true } system
            && (!learns || IsNextChapter(player, system.UnlockID))).ToArray())
        {
            Add(player, id);
        }
    }

    /// <summary>Whether a part is open. One without a row in the design data always is.</summary>
    public bool IsOpen(Player player, long id) =>
        !design.SystemUnlock.ContainsKey(id) || player.Account.SystemUnlocks?.Any(open => open.ID == id) == true;

    /// <summary>Adds a part to the open ones. The client reads only its number, the design id.</summary>
    public void Add(Player player, long id)
    {
        if (player.Account.SystemUnlocks?.Any(open => open.ID == id) != true)
            player.Account.SystemUnlocks = [.. player.Account.SystemUnlocks ?? [], new CoreID(Networking.SystemUnlock.Category, id)];
    }

    /// <summary>True when a flight has opened flights of which none is won yet.</summary>
    private bool IsNextChapter(Player player, long unlock) =>
        design.Unlocks.GetValueOrDefault(unlock)?.UnlockCondition?.CatCase == UnlockType.CatOneofCase.StageID
        && !design.Stages.Any(stage => stage.Value.UnlockID.Contains(unlock) && player.Records[Record.StageWins, stage.Key] > 0);

    /// <summary>
    /// False for a difficulty of a chapter as long as its first flight is closed: that one waits for the same level and for the win of the
    /// difficulty before.
    /// </summary>
    private bool HasFlight(Player player, long unlock)
    {
        Stage[] waiting = [.. design.Stages.Values.Where(stage => stage.UnlockID.Contains(unlock))];
        return waiting.Length == 0 || waiting.Any(stage => conditions.Hold(player, stage.UnlockID));
    }
}
