using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class GetLeaderboardHandler(Leaderboards boards) : IPlayerHandler<NetLeaderboardGet, NetLeaderboardGetAck>
{
    private const int NoPlace = -1;

    public RESULT Handle(Player player, NetLeaderboardGet request, ref NetLeaderboardGetAck ack)
    {
        if (!boards.Exists(request.LB_ID))
            return RESULT.ERROR_DATA_NOT_EXIST;
        Leaderboards.Entry[] current = boards.Current(player, request.LB_ID);
        ack = ack with
        {
            previous = [.. boards.Previous(player, request.LB_ID).Select(ToWire)],
            current = [.. current.Select(ToWire)],
            self_LB_Info = ToWire(current.FirstOrDefault(entry => entry.Player == player)
                ?? new Leaderboards.Entry(NoPlace, NoPlace, player.Account.PlayerName, (int)player.Account.ImageIndex, (int)player.Account.Commission, player)),
            totalPlayerCount = current.Length,
            LeftTime = boards.SecondsLeft(request.LB_ID),
        };
        return RESULT.SUCCEED;
    }

    private static SLeaderboardInfo ToWire(Leaderboards.Entry entry) => new(
        entry.Player?.Id ?? 0, entry.Rank, entry.Helmet, entry.Name, 0, "", entry.Score, entry.Commission, false, entry.Player?.Account.ShowID ?? "", "");
}
