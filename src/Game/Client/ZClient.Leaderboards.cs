/*
 * Fetches leaderboards from the lobby server and collects the player's rewards from them. Each
 * request goes through Try, and the caller gets the answer whether it succeeded or not. Reading a
 * board only adds a log entry, while collecting a reward also updates the resource events and
 * analytics.
 */
using System.Text;
using Zentor.Game.Platform;
using Zentor.Networking;

namespace Zentor.Game.Client;

public sealed partial class ZClient
{
    /// <summary>
    /// Brings its own line break, so the texts joined to it need none in between.
    /// </summary>
    private const string Line = "============================= \n";

    public async Task<NetLeaderboardGetAck> GetLeaderBoard(ELeaderboardType _type, long _LB_ID)
    {
        NetLeaderboardGetAck ack = await Try(() => Lobby.GetLeaderboard(new NetLeaderboardGet(GetHeader(), _type, _LB_ID)));
        if (ack.Succeed())
        {
            SLeaderboardInfo me = ack.self_LB_Info;
            var text = new StringBuilder($"GetLeaderboard , LB_ID : {_LB_ID} _type:{_type} \n");
            text.Append($"Myacc={me.accID} Myname={me.name} Myrank={me.rank} Myscore={me.score},totalPlayerCount={ack.totalPlayerCount} LeftTime={ack.LeftTime}\n");
            text.Append(Line);
            // The label goes in front of each entry, so rank 2 of the previous board starts with
            // "== previous == acc=". An empty board adds no lines, but a successful answer must
            // not leave one null, or the loop throws.
            foreach ((string board, SLeaderboardInfo[] entries) in
                new[] { ("current == ", ack.current), ("previous == ", ack.previous), ("HOF ==  ", ack.HOF) })
            {
                foreach (SLeaderboardInfo entry in entries)
                    text.Append($"== {board}acc={entry.accID} name={entry.name} rank={entry.rank} score={entry.score},\n");
            }

            Log($"{text}{Line}");
        }

        return ack;
    }

    /// <summary>Asks which leaderboards have a reward for the player.</summary>
    public Task<NetLeaderboardGetRewardListAck> GetLeaderboardRewardList() =>
        Try(() => Lobby.LeaderboardGetRewardList(new NetLeaderboardGetRewardList(GetHeader())));

    /// <summary>
    /// The snapshot has to come before the request, and the flow is logged only after a success, so
    /// a refused reward leaves no trace in the resource flow.
    /// </summary>
    public async Task<NetLeaderboardGetRewardAck> GetLeaderBoardReward(ELeaderboardType _type, long _LB_ID)
    {
        QVAnalytics.MakeAccountSnapshot();
        NetLeaderboardGetRewardAck ack =
            await Try(() => Lobby.LeaderboardGetReward(new NetLeaderboardGetReward(GetHeader(), _type, _LB_ID)));
        if (ack.Succeed())
        {
            string rewards = string.Concat(ack.Rewards.Select(reward => $"== reward == CID={reward.cid.CombinedID} NUM={reward.num},\n"));
            Log($"LeaderboardGetReward , LB_ID : {_LB_ID} _type:{_type} \nLBR_ID={ack.LBR_ID} rank={ack.rank} score={ack.score} \n{Line}{rewards}{Line}");
            SendResourceEvents();
            QVAnalytics.LogResourceFlow(
                QVAnalytics.CurrencyCollectSourceType.Leaderboard_Reward, rcType: QVAnalytics.ResourceCollectSourceType.Leaderboard_Reward);
        }

        return ack;
    }
}
