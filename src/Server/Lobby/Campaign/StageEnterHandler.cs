using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>
/// Begins a flight. Checks that the player can pay, but takes the price only with the result: a lost flight isn't reported and
/// costs nothing. Only a stage that was entered can be won.
/// </summary>
public sealed class StageEnterHandler(AllDataSheet design, Flights flights, Fleets fleets, Trades trades)
    : IPlayerHandler<NetStageEnter, NetStageEnterAck>
{
    public RESULT Handle(Player player, NetStageEnter request, ref NetStageEnterAck ack)
    {
        if (design.Stages.GetValueOrDefault(request.StageID) is not { } stage)
            return RESULT.ERROR_DATA_NOT_EXIST;
        if (stage.GameMode == GameMode.Pvp || !flights.IsOpen(player, request.StageID))
            return flights.WhyClosed(request.StageID);
        if (stage.GameMode != GameMode.TryOut
            && !Fleets.HasLeader(player, fleets.Find(player, request.FleetType, request.FleetIndex)?.Leader))
        {
            return RESULT.ERROR_INVALID_ENTITY;
        }

        Dictionary<long, int>? cost = trades.CostOf(stage.StageCost);
        if (!trades.CanPay(player, cost))
            return RESULT.ERROR_SHORT_OF_RESOURCE;

        player.Records[Record.Entered] = request.StageID;
        player.Account.EnteringStage = $"{request.StageID}";
        player.Account.StageContinue = 0;
        return RESULT.SUCCEED;
    }
}
