using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

public sealed class GetPVPInfoHandler(Arena arena, GameClock clock) : IPlayerHandler<NetPVPInfo, NetPVPInfoAck>
{
    /// <summary>"Closed" is no error: negative codes open no box in the client.</summary>
    private const RESULT NoTerm = (RESULT)(-(int)RESULT.ERROR_PVP_ID_NOT_FOUND);

    public void Prepare(Player player) => arena.Enter(player);

    public RESULT Handle(Player player, NetPVPInfo request, ref NetPVPInfoAck ack)
    {
        Arena.Term? term = arena.Current();
        ack = ack with { HasDailyReward = player.Records[Record.ArenaRankFrom] != 0, HasExpiredReward = player.Account.PVPExJoin != 0 };
        if (term is null)
            return NoTerm;

        ack = ack with
        {
            PVP_id = term.Id,
            Current = [.. arena.Group(player).Select(place => ToWire(player, place))],
            GrandMaster = [.. arena.Masters(player, term).Select(place => ToWire(player, place))],
            LeftTime_Today = clock.Tomorrow - clock.Now,
            LeftTime = term.SecondsLeft,
            PVP_Day = (int)term.Day,
        };
        return RESULT.SUCCEED;
    }

    /// <summary>Rivals have numbers too, or their names would not be looked up.</summary>
    private static SPVPInfo ToWire(Player player, Arena.Place place) => new(
        place.IsPlayer ? player.Id : RivalNumbers.First + place.Rank, place.Name, place.Score, place.Rank, place.Helmet, place.Commission, false);
}
