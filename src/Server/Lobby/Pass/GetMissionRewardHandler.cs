/*
 * Pays out those of the requested missions that are open, finished and, if elite, covered by the
 * pass. It starts with Seasons.Of, which renews outdated missions first, so that only present ones
 * can be rewarded. An EventType of 0 marks a mission as rewarded; Seasons.Replace sets it to at
 * least 1 again when it fills the lists anew.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Gives the rewards of finished missions. Elite missions need the pass.</summary>
public sealed class GetMissionRewardHandler(AllDataSheet design, Seasons seasons, Trades trades, Deeds deeds)
    : IPlayerHandler<NetGetMissionReward, NetGetMissionRewardAck>
{
    public RESULT Handle(Player player, NetGetMissionReward request, ref NetGetMissionRewardAck ack)
    {
        if (seasons.Of(player) is not { } season)
            return RESULT.ERROR_UNAVAILABLE;
        bool hasPass = player.Records[Record.PassOwned, design.SeasonSetting[season.Template].ElitePassID] > 0;
        HashSet<long> elite = [.. new[] { season.DE, season.WE, season.SE }.SelectMany(list => list ?? []).Select(id => id.ID)];
        Dictionary<long, MissionEntity> open = Seasons.Missions(player, season)
            .Where(mission => mission.EventType != 0).ToDictionary(mission => mission.SerialNumber);
        // Distinct keeps an id sent twice from being paid twice. Ids that are unknown, already
        // rewarded or unfinished are passed over, and the request fails only if none remain.
        MissionEntity[] finished = [.. request.MissionEntityList.Distinct().Where(open.ContainsKey).Select(id => open[id])
            .Where(mission => mission.Value >= design.SeasonMission[mission.Template].MissionNumber
                && (hasPass || !elite.Contains(mission.SerialNumber)))];
        if (finished.Length == 0)
            return RESULT.ERROR_NOT_QUALIFIED;

        var rewards = new List<RewardItem>();
        foreach (MissionEntity mission in finished)
        {
            SeasonMission row = design.SeasonMission[mission.Template];
            // From here on the mission is missing from the open ones of later requests.
            mission.EventType = 0;
            player.Account.SeasonScore += (int)row.SeasonScore;
            rewards.AddRange(trades.Give(player, row.MissionReward));
            if (row.MissionClass == MissionClass.Daily)
                deeds.Add(player, MissisonConditionType.McompleteDailyMission, 1);
            else if (row.MissionClass == MissionClass.Weekly)
                deeds.Add(player, MissisonConditionType.McompleteWeeklyMission, 1);
        }

        Notices.Clear(player, News.Missions);
        // Called once after the loop, when the score of all finished missions has been added.
        deeds.RaiseSeason(player);
        ack = ack with { MissionEntityList = [.. finished.Select(mission => mission.SerialNumber)], Rewards = [.. rewards] };
        return RESULT.SUCCEED;
    }
}
