/*
 * Books a finished arena race. After the checks Flights.Win takes the cost and pays the stage, the
 * arena books position and prestige, Races keeps the flight for others, and the reward for the
 * position and the deeds follow. It doesn't call arena.Enter as the neighbouring handlers do, and
 * takes the term from the account's PVPJoin instead of the running one.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Ends a race. It counts for the day and the term in which it began, even if the next one has begun meanwhile.</summary>
public sealed class PVPStageResultHandler(AllDataSheet design, Arena arena, Flights flights, Trades trades, Races races, Deeds deeds)
    : IPlayerHandler<NetPVPStageResult, NetPVPStageResultAck>
{
    public RESULT Handle(Player player, NetPVPStageResult request, ref NetPVPStageResultAck ack)
    {
        int[] grades = [request.GradeRank1, request.GradeRank2, request.GradeRank3];
        // Entered must still hold this stage, so a result without a start, or one already booked,
        // is refused.
        if (player.Records[Record.Entered] != request.StageID || design.Stages.GetValueOrDefault(request.StageID)?.GameMode != GameMode.Pvp
            || design.PVPSetting.GetValueOrDefault(player.Account.PVPJoin) is not { } term)
        {
            return RESULT.ERROR_PROCEDURE;
        }

        // These checks come before anything is changed, so after a refusal the entry stands and a
        // corrected result can still be sent.
        if (!BattleReport.TryRead(request.header.JsonData, out Flights.Report report)
            || grades.Any(grade => grade is < 0 or > (int)StageGrade.F)
            || request.BaseReputation < 0 || request.TotalKill < 0 || request.TotalMileage < 0 || request.Position < 1)
        {
            return RESULT.ERROR_INVALID_PARAM;
        }

        // Cleared before the rewards, so that one start pays for one result.
        player.Records[Record.Entered] = 0;
        // No fleet at this index doesn't stop the result: the leader is then null and the skin
        // bonus 0.
        FleetPVP? fleet = player.All<FleetPVP>(player.Account.FleetPVP).ElementAtOrDefault(request.FleetIndex);
        Flights.Result result = flights.Win(player, request.StageID, fleet?.WingmanList, fleet?.Leader,
            request.BaseReputation, grades, request.TotalKill, request.TotalMileage, report);
        // Books the total with the skin bonus in it, not the BaseReputation of the request.
        arena.Book(player, request.Position, result.TotalPrestige);
        races.Keep(player.Id, request.StageID, request.GameData);
        // Position counts from 1 and the list from 0, so the winner gets entry 0. A place beyond
        // the list, or a missing rank, gives reward 0.
        RewardItem[] place = trades.Give(player,
            arena.RankOf(term, player.Account.PVPRank)?.SingleReward.ElementAtOrDefault(request.Position - 1) ?? 0);
        deeds.Add(player, UnlockType.CatOneofCase.PVPNumber, 1);
        if (request.Position == 1)
            deeds.Add(player, UnlockType.CatOneofCase.PvPTournament1St, 1);
        deeds.Add(player, MissisonConditionType.Mpvpstage, 1);
        ack = new NetPVPStageResultAck(default, result.Prestige, result.PrestigeBonus,
            result.TotalPrestige, result.TotalRanking, result.PlayerExp, result.WingmanExp,
            result.DropCoin, [.. result.Stage, .. place], result.Advert, default);
        return RESULT.SUCCEED;
    }
}
