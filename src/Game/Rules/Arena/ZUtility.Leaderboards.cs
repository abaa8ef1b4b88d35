using Zentor.Core;
using Zentor.Design;

namespace Zentor.Game.Rules;

// Rewards for the places in leaderboards.
public static partial class ZUtility
{
    /// <summary>
    /// Rewards by the last place that gets each. Empty, with an error in the log, when the design data's rows contradict each other.
    /// </summary>
    /// <param name="isLocal">True for the local board, false for the world's.</param>
    public static SortedDictionary<long, long> Get_LB_RewardMap(long boardID, int joinedPlayers, bool isLocal)
    {
        var map = new SortedDictionary<long, long>();
        if (!Sheets.LeaderboardSetting.TryGetValue(boardID, out LeaderboardSetting? board))
        {
            Log.Error($"[Get_LB_RewardMap] failed to get LB_ID={boardID}");
            return map;
        }

        try
        {
            foreach ((int last, long reward) in Sheets.PlacesOf(isLocal ? board.LeaderboardRewardID : board.GlobalRewardID, joinedPlayers))
                map.Add(last, reward);
        }
        catch (InvalidDataException error)
        {
            Log.Error($"[Get_LB_RewardMap] {error.Message}");
        }

        return map;
    }

    /// <summary>The reward for a place; -1 for none, and for a place that doesn't exist.</summary>
    public static long GetMyLBR_IDByRank(long boardID, int rank, int playerCount, bool isLocal)
    {
        SortedDictionary<long, long> map = Get_LB_RewardMap(boardID, playerCount, isLocal);
        Log.Info($"======= LB_RewardMap ======\n{string.Concat(map.Select(entry => $"{entry.Key} => {entry.Value}\n"))}===========================");
        if (map.Count == 0 || rank > playerCount)
        {
            Log.Error(
                $"[GetMyLBR_IDByRank] {(map.Count == 0 ? "map" : "MyRank")} error LB_ID={boardID} MyRank={rank} totalcount={playerCount}");
            return -1;
        }

        long reward = map.Where(entry => entry.Key >= rank).Select(entry => entry.Value).FirstOrDefault(-1);
        Log.Info($"======= map ====== \n myrank={rank}  MyLBRID{reward} \n");
        return reward;
    }

    /// <inheritdoc cref="GetMyLBR_IDByRank"/>
    public static long GetLeaderBoardRewardIDByRank(long boardID, int rank, int playerCount, bool isLocal) =>
        GetMyLBR_IDByRank(boardID, rank, playerCount, isLocal);
}
