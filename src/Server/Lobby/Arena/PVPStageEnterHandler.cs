/*
 * Checks that the player may start this arena race, notes the stage as entered and returns the
 * field of rivals with their recorded flights. Nothing is paid here: the cost is only checked, and
 * Flights.Win takes it with the result. The note in Record.Entered is what PVPStageResultHandler
 * later requires.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Opens a race and names the rivals. The client fills the places that are left.</summary>
public sealed class PVPStageEnterHandler(AllDataSheet design, Arena arena, Trades trades, Races races)
    : IPlayerHandler<NetPVPStageEnter, NetPVPStageEnterAck>
{
    public void Prepare(Player player) => arena.Enter(player);

    public RESULT Handle(Player player, NetPVPStageEnter request, ref NetPVPStageEnterAck ack)
    {
        if (arena.State(player) is not RESULT.SUCCEED and var closed)
            return closed;
        if (arena.Current() is not { } term || request.PVPId != term.Id)
            return RESULT.ERROR_PVP_ID_NOT_MATCHING;
        // The stage must be the one the arena has set for this player in this term, not just any
        // that exists.
        if (request.StageID != arena.StageOf(player, term) || design.Stages.GetValueOrDefault(request.StageID) is not { } stage)
            return RESULT.ERROR_PVP_STAGE_INVALID;
        if (player.All<FleetPVP>(player.Account.FleetPVP).ElementAtOrDefault(request.FleetIndex) is not { } fleet
            || !Fleets.HasLeader(player, fleet.Leader))
        {
            return RESULT.ERROR_INVALID_ENTITY;
        }

        Dictionary<long, int>? cost = trades.CostOf(stage.StageCost);
        if (!trades.CanPay(player, cost))
            return RESULT.ERROR_SHORT_OF_RESOURCE;

        // Written only after all checks, so a refused request leaves an earlier entry as it was.
        player.Records[Record.Entered] = request.StageID;
        // The player takes one of the PVPPlayerNum places: with 6 in a race, five rivals are asked
        // for.
        SPVPGameData[] field = races.Field(player, request.StageID, Races.MightOf(fleet),
            arena.RivalsOf(player), (int)design.GameConfigs.PVPPlayerNum - 1);
        Arena.Meet(player, field);
        ack = ack with { OpponentList = field };
        return RESULT.SUCCEED;
    }
}
