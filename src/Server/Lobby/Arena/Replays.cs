/*
 * Stores arena battles as text and hands out a random choice of other players' battles on the same
 * stage. Keep limits one replay to the size of a whole answer, and Rivals shares that size among
 * all it returns.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>The latest arena battle of each player, for others to fly against.</summary>
public sealed class Replays(StateFile file, Players players)
{
    /// <summary>All rivals of a battle travel in one answer.</summary>
    private const int AnswerSize = 55_000;

    public void Keep(long account, long stage, string replay)
    {
        // An empty or oversized replay is dropped silently, and what was stored before stays.
        if (replay.Length is > 0 and <= AnswerSize)
            file.Execute("REPLACE INTO Replays VALUES($0, $1, $2)", account, stage, replay);
    }

    public SPVPGameData[] Rivals(Player player, long stage, int most)
    {
        int room = AnswerSize;
        var rivals = new List<SPVPGameData>();
        // A negative LIMIT means no limit in SQLite, hence the Math.Max.
        foreach ((long id, string replay) in file.Query("SELECT Account, Replay FROM Replays WHERE Stage = $0 AND Account <> $1 ORDER BY random() LIMIT $2",
            row => (row.GetInt64(0), row.GetString(1)), stage, player.Id, Math.Max(0, most)))
        {
            // Skips instead of stopping, as a shorter one may still fit: of 30,000, 30,000 and
            // 20,000 the first and third are taken. So there may be fewer than asked for.
            if (replay.Length > room || players.Find(id)?.Account is not { } account)
                continue;
            room -= replay.Length;
            rivals.Add(new SPVPGameData(id, account.PlayerName, account.ImageIndex, account.Commission, replay));
        }

        return [.. rivals];
    }
}
