using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Flights with borrowed teams. A new one comes after a while, as long as not too many wait.</summary>
public sealed class Tryouts(AllDataSheet design, Trades trades, GameClock clock, Random random)
{
    public void Settle(Player player)
    {
        Account account = player.Account;
        long wait = design.GameConfigs?.StageTryoutResetTime ?? 0, come = wait > 0 ? (clock.Now - account.TryoutStartTs) / wait : 0;
        if (come < 1)
            return;
        // The numbers are the design ids: the client hands the first one on to the battle.
        // Rows without a reward are lent by other parts of the game.
        long[] rows = [.. design.StageTryout.Where(row => row.Value.RewardID != 0).Select(row => row.Key)];
        if (rows.Length == 0)
            return;
        List<CoreID> waiting = [.. account.TryoutIDs ?? []];
        for (; come > 0 && waiting.Count < design.GameConfigs!.StageTryoutMaxNum; come--)
            waiting.Add(new CoreID(Tryout.Category, rows[random.Next(rows.Length)]));
        if (waiting.Count != (account.TryoutIDs?.Count ?? 0))
            account.TryoutIDs = waiting;
        account.TryoutStartTs = clock.Now - (clock.Now - account.TryoutStartTs) % wait;
    }

    public bool Waits(Player player, long stage) =>
        player.Account.TryoutIDs?.Any(id => design.StageTryout.GetValueOrDefault(id.ID)?.StageID == stage) == true;

    /// <summary>The team has landed: the try-out of this stage is used up and paid for.</summary>
    public RewardItem[] Finish(Player player, long stage)
    {
        List<CoreID> waiting = [.. player.Account.TryoutIDs ?? []];
        int flown = waiting.FindIndex(id => design.StageTryout.GetValueOrDefault(id.ID)?.StageID == stage);
        if (flown < 0)
            return [];
        long reward = design.StageTryout[waiting[flown].ID].RewardID;
        if (waiting.Count >= design.GameConfigs!.StageTryoutMaxNum)
            player.Account.TryoutStartTs = clock.Now; // as long as all were there, none was on its way
        waiting.RemoveAt(flown);
        player.Account.TryoutIDs = waiting;
        return trades.Give(player, reward);
    }
}
