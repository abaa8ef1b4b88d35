/*
 * Wins a stage several times over without a battle. Run count, earlier grade, open stage and cost
 * are checked in turn, and the handler takes nothing before all have passed. After payment,
 * Flights.Sweep settles all runs in one call and its result fills the answer.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Sweeps a stage that was won with the highest grade before: a ticket and the price of a flight for each run.</summary>
public sealed class StageExpressHandler(AllDataSheet design, Flights flights, Fleets fleets, Trades trades)
    : IPlayerHandler<NetStageExpress, NetStageExpressAck>
{
    private const int MostRuns = 10;

    public RESULT Handle(Player player, NetStageExpress request, ref NetStageExpressAck ack)
    {
        if (request.ItemCount is < 1 or > MostRuns)
            return RESULT.ERROR_OUT_OF_RANGE;
        // The record is kept for each stage, and 0 there means the needed grade was not reached
        // yet.
        if (design.Stages.GetValueOrDefault(request.StageID) is not { DirectWin.CatCase: DirectWinType.CatOneofCase.Main } stage
            || player.Records[Record.StageS, request.StageID] == 0)
        {
            return RESULT.ERROR_NOT_QUALIFIED;
        }

        if (!flights.IsOpen(player, request.StageID))
            return flights.WhyClosed(request.StageID);
        Dictionary<long, int>? cost = trades.CostOf(stage.StageCost, request.ItemCount);
        // One token a run: 3 runs need 3 tokens besides what CostOf gave for them.
        if (cost is not null)
            cost[design.GameConfigs.DirectWinToken] = request.ItemCount;
        // Has to come before Pay, which takes the cost as not null.
        if (!trades.CanPay(player, cost))
            return RESULT.ERROR_SHORT_OF_RESOURCE;

        trades.Pay(player, cost!);
        // A formation that isn't found only leaves leader and wingmen null; the sweep goes on
        // without them.
        Fleet? fleet = fleets.Find(player, request.FleetType, request.FleetIndex);
        (Flights.Result result, IDtoRewardItems[] runs) = flights.Sweep(player, request.StageID,
            fleet?.WingmanList, fleet?.Leader, request.ItemCount);
        ack = new NetStageExpressAck(default, result.Prestige, result.PrestigeBonus,
            result.TotalPrestige, result.TotalRanking, result.PlayerExp, result.WingmanExp,
            runs, result.Bonus, result.Advert, default);
        return RESULT.SUCCEED;
    }
}
