/*
 * Answers with everything the client shows of one leaderboard: the current entries, the best of
 * the term before, the hall of fame and the player's own place. Leaderboards works out the
 * entries, and ToWire turns each into the form that is sent.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class GetLeaderboardHandler(Leaderboards boards, ElitePasses passes) : IPlayerHandler<NetLeaderboardGet, NetLeaderboardGetAck>
{
    /// <summary>Sent as the score of a player without a place.</summary>
    private const int NoScore = -1;

    public RESULT Handle(Player player, NetLeaderboardGet request, ref NetLeaderboardGetAck ack)
    {
        // Has to come first: the calls below look the board up by its key and would throw for an
        // unknown one. HallOfFame may also write to the player's records, after which a refusal is
        // no longer allowed.
        if (!boards.Exists(request.LB_ID, request.type))
            return RESULT.ERROR_DATA_NOT_EXIST;
        Leaderboards.Board board = boards.Current(player, request.LB_ID, request.type);
        (Leaderboards.Entry[] winners, int count) = boards.HallOfFame(player, request.LB_ID, request.type);
        ack = ack with
        {
            previous = [.. boards.Previous(player, request.LB_ID, request.type).Select(entry => ToWire(player, entry))],
            current = [.. board.Listed.Select(entry => ToWire(player, entry))],
            HOF = [.. winners.Select(entry => ToWire(player, entry))],
            self_LB_Info = ToWire(player, board.Own ?? new Leaderboards.Entry(0, NoScore, null)),
            totalPlayerCount = board.Players,
            totalHOFCount = count,
            LeftTime = boards.SecondsLeft(request.LB_ID),
        };
        return RESULT.SUCCEED;
    }

    /// <summary>
    /// An entry without a rival stands for the player, whose name and picture come from the
    /// account. Rivals never show a season pass or a ShowID.
    /// </summary>
    private SLeaderboardInfo ToWire(Player player, Leaderboards.Entry entry) => entry.Rival is { } rival
        ? new SLeaderboardInfo(rival.Number, entry.Rank, (int)rival.Helmet,
            rival.Name, 0, "", entry.Score, (int)rival.Commission, false, "", "")
        : new SLeaderboardInfo(player.Id, entry.Rank, (int)player.Account.ImageIndex,
            player.Account.PlayerName, 0, "", entry.Score, (int)player.Account.Commission,
            passes.OwnsSeason(player), player.Account.ShowID, "");
}
