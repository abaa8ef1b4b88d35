/*
 * Settles what a flight brought. A stage with a dialogue is just told and takes a short way out;
 * any other must be the one StageEnterHandler recorded as entered. The report is then checked, the
 * entry cleared, and Flights.Win books the victory and supplies the numbers for the answer.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>
/// Ends a won flight. The client flies the battle, so its score is believed. The rewards are decided here, once for each flight.
/// </summary>
public sealed class StageResultHandler(AllDataSheet design, Flights flights, Fleets fleets)
    : IPlayerHandler<NetStageResult, NetStageResultAck>
{
    public RESULT Handle(Player player, NetStageResult request, ref NetStageResultAck ack)
    {
        // Such a stage needs no entry and no battle report, it only has to be open. Whatever Tell
        // returns goes out as the first reward.
        if (design.Stages.GetValueOrDefault(request.StageID) is { DialogueID.Length: > 0 })
        {
            if (!flights.IsOpen(player, request.StageID))
                return RESULT.ERROR_NO_UNLOCK;
            ack = ack with { FirstReward = flights.Tell(player, request.StageID) };
            return RESULT.SUCCEED;
        }

        int[] grades = [request.GradeRank1, request.GradeRank2, request.GradeRank3];
        if (player.Records[Record.Entered] != request.StageID
            || design.Stages.GetValueOrDefault(request.StageID) is null or { GameMode: GameMode.Pvp })
        {
            return RESULT.ERROR_PROCEDURE;
        }

        // Checked before the entry is cleared, so a refused report leaves the flight open and can
        // be sent again.
        if (!BattleReport.TryRead(request.header.JsonData, out Flights.Report report)
            || grades.Any(grade => grade is < 0 or > (int)StageGrade.F)
            || request.BaseReputation < 0 || request.TotalKill < 0 || request.TotalMileage < 0)
        {
            return RESULT.ERROR_INVALID_PARAM;
        }

        // Cleared before the win is booked: a second report of this flight finds 0 here and ends
        // in ERROR_PROCEDURE, and no continue can be bought for it any more.
        player.Records[Record.Entered] = 0;
        player.Account.EnteringStage = "";
        Fleet? fleet = fleets.Find(player, request.FleetType, request.FleetIndex);
        Flights.Result result = flights.Win(player, request.StageID, fleet?.WingmanList, fleet?.Leader,
            request.BaseReputation, grades, request.TotalKill, request.TotalMileage, report);
        ack = new NetStageResultAck(default, result.Prestige, result.PrestigeBonus,
            result.TotalPrestige, result.TotalRanking, result.PlayerExp, result.WingmanExp,
            result.DropCoin, result.Stage, result.First, result.Best, result.Bonus, result.Advert, default);
        return RESULT.SUCCEED;
    }
}
