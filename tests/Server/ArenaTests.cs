/*
 * Plays the arena and the leaderboards through a client, with a clock that is moved by hand over
 * days, terms and weeks. A race takes two requests, first Enter and then the result, and Fly does
 * both, while Result only builds the second one so that tests can send it late, changed or from
 * another device. Info asks for the arena's state and checks it, and the other helpers rely on it
 * to find the course of the day. What the tests compare is mostly one fact seen in several
 * answers, such as a rank in the list, the profile and the pay.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Lobby;
using Zentor.Server.State;

namespace Zentor.Server.Tests;

/// <summary>The arena and the boards, on the game's own rows.</summary>
public sealed class ArenaTests
{
    private const int Best = 50_000; // more points than any rival can have
    private const long Reputation = 46000001;
    /// <summary>
    /// The tests use 24 - Noon, which is 8 hours, to reach the beginning of the next day.
    /// </summary>
    private const int Noon = 16; // hours after the day's beginning

    [Fact]
    public void Race_fills_chests_and_the_day_brings_a_rank_and_its_pay()
    {
        using Play play = New();
        Assert.Empty(Info(play).Current); // no group before the first race
        // The course is right, but no race was started, and that alone is the reason to refuse.
        Assert.Equal(RESULT.ERROR_PROCEDURE, play.Fail<NetPVPStageResult, NetPVPStageResultAck>(Result(play, place: 1)));
        Fly(play, place: 1);
        // The sum is taken between the two races, so that what the rivals gain with the second one
        // can be seen.
        int others = Others();
        Fly(play, place: 2);
        Assert.True(Others() > others); // rivals of the race score, too
        Assert.Equal(11, play.Account.PVPStar);
        // The medal for races won.
        Assert.Equal((1, true), play.All<AchievementEntity>(play.Account.Achievements)
            .Where(medal => medal.Template == 32007001).Select(medal => (medal.Value, medal.HasReward)).Single());
        SPVPInfo me = Info(play).Current.Single(place => place.accID == play.Player.AccountID);
        // The first place brings the full 50,000 points and the second 6/7 of them, 42,857 as a
        // whole number. Together that is 92,857.
        Assert.Equal((1, Best + Best * 6 / 7, 1), (me.rank, me.score, play.Account.PVPGroup));
        Assert.Equal((1, 1), (Profile(play, play.Player.AccountID).RankingPVP, Profile(play, play.Player.AccountID).PVPRank));

        RewardItem chest = Assert.Single(play.Do<NetPVPStarReward, NetPVPStarRewardAck>(new(play.Header, 0)).Reward);
        Assert.Equal((ZDefine.ITEM_COIN, 2000), (chest.cid.ID, chest.num));
        // The same chest can't be opened again, and the next one isn't full yet. The two cases
        // have different codes.
        Assert.Equal(RESULT.ERROR_PVP_PLAYER_HAS_REWARD, play.Fail<NetPVPStarReward, NetPVPStarRewardAck>(new(play.Header, 0)));
        Assert.Equal(RESULT.ERROR_PVP_REWARD_ID_NOT_FOUND, play.Fail<NetPVPStarReward, NetPVPStarRewardAck>(new(play.Header, 1)));
        Fly(play, place: 4);

        // The second chest was full but not opened: its reward comes by itself the next day, once.
        play.Clock.PassDays(1);
        // The first answer of the new day hands over the reward of the forgotten chest, and asking
        // again must bring nothing. Stars and opened chests begin anew with it.
        NetPVPInfoAck next = Info(play);
        Assert.Equal((1, true, false), (Assert.Single(next.YesterdayStarRewards).id, next.HasDailyReward, next.HasExpiredReward));
        Assert.Empty(Info(play).YesterdayStarRewards);
        Assert.Equal((0, ""), (play.Account.PVPStar, play.Account.PVPStarReceive));
        NetPVPDailyRewardAck day = play.Do<NetPVPDailyReward, NetPVPDailyRewardAck>(new(play.Header));
        // The pay is for the places from 1 to 3, where the player ended the day before.
        Assert.Equal((1, 3, 2, 10), (day.RankFrom, day.RankTo, day.RewardDiff, Assert.Single(day.RankRewardList).num));
        Assert.Equal(RESULT.ERROR_PVP_HAS_DAILY_REWARD, play.Fail<NetPVPDailyReward, NetPVPDailyRewardAck>(new(play.Header)));
        play.Do<NetPVPRankReward, NetPVPRankRewardAck>(new(play.Header, 3));
        Assert.Equal(RESULT.ERROR_NOT_QUALIFIED, play.Fail<NetPVPRankReward, NetPVPRankRewardAck>(new(play.Header, 4)));

        // This asks the server anew at each call, so the two sums above aren't taken from one
        // answer.
        int Others() => Info(play).Current.Where(place => place.accID != play.Player.AccountID).Sum(place => place.score);
    }

    [Fact]
    public void Term_ends_with_a_day_of_rest_and_the_next_one_begins()
    {
        using Play play = New();
        NetPVPInfoAck first = Info(play);
        // This leads to day 27, the last one with races: from day 5, for example, 22 days pass.
        play.Clock.PassDays(27 - first.PVP_Day);
        Enter(play);
        // The result must be built before the clock moves, because Result asks for the state and
        // expects a day on which races are flown.
        NetPVPStageResult won = Result(play, place: 1);
        // 8 hours and a minute lead to one minute past the beginning of day 28.
        play.Clock.Pass((24 - Noon) * 3600 + 60); // the race goes on into the day of rest, and counts
        play.Do<NetPVPStageResult, NetPVPStageResultAck>(won);
        // The first look at the day of rest settles the day before. If its answer is lost, the
        // repeated request must still show the daily reward and the final scores.
        play.Player.Send(new NetPVPInfo(play.Header)); // this answer is lost, and the next connection gets the same
        play.Player.Leave();
        play.Player.Login();
        NetPVPInfoAck rest = Info(play, RESULT.ERROR_PVP_REST_DAY);
        Assert.Equal((28, true), (rest.PVP_Day, rest.HasDailyReward));
        Assert.All(rest.GrandMaster, place => Assert.True(place.score > 0, "the last day's results are gone"));
        // Only new races are refused on this day. The one started the day before was accepted
        // above.
        Assert.Equal(RESULT.ERROR_PVP_REST_DAY,
            play.Fail<NetPVPStageEnter, NetPVPStageEnterAck>(new(play.Header, Course(play, rest), rest.PVP_id, 0, [])));

        play.Clock.PassDays(1);
        NetPVPInfoAck next = Info(play);
        // On day 1 of the next term, the pay of the old one has become an expired reward, and
        // there is none for a day yet.
        Assert.Equal((1, true, false), (next.PVP_Day, next.HasExpiredReward, next.HasDailyReward));
        Assert.NotEqual(first.PVP_id, next.PVP_id);
        Assert.Equal(1, play.Account.PVPRank);
        NetPVPExpiredRewardAck left = play.Do<NetPVPExpiredReward, NetPVPExpiredRewardAck>(new(play.Header));
        // The reward names the term that has ended, not the running one, and brings the day's pay
        // together with the three chests nobody had opened.
        Assert.Equal((first.PVP_id, 1, 3, 10), (left.PVP_id, left.RankFrom, left.RankTo, Assert.Single(left.DailyRankRewards).num));
        Assert.Equal([(1L, 20), (2L, 40), (3L, 60)], left.RankRewards.Select(chest => (chest.id, chest.Rewards.Single().num)));
        Assert.False(Info(play).HasExpiredReward);

        // The clock stands a minute after the day's beginning, so this leads to 30 seconds after
        // the next one. The count is still going on then, with at most 300 seconds left.
        play.Clock.Pass(24 * 3600 - 30); // the judges count the day before
        Assert.InRange(Info(play, RESULT.ERROR_PVP_TEA_TIME).LeftTime_TeaTime, 1, 300);
    }

    [Fact]
    public void Nobody_leads_the_group_without_a_race_also_when_the_day_has_just_begun()
    {
        using Play play = New();
        Fly(play, place: 8, reputation: 100); // too little for another group
        // Five minutes after the day's beginning the count is over, so Info gets the usual state
        // again.
        play.Clock.Pass((24 - Noon) * 3600 + 300);
        SPVPInfo[] group = Info(play).Current;
        // The player has the last place although the rivals' scores have gone back to 0, too: a
        // tie mustn't put someone without a race in front.
        Assert.Equal(play.Player.AccountID, group[^1].accID);
        Assert.Equal(0, group[0].score); // the rivals lose what they won yesterday, too
    }

    [Fact]
    public void Day_of_rest_shows_the_place_in_the_world_that_was_paid()
    {
        using var play = new Play(design =>
        {
            design.SystemUnlock.Remove(ZDefine.SYSTEM_UNLOCK_ID_PVP);
            foreach (PVPSetting term in design.PVPSetting.Values)
                while (term.RankID.Count > 1) // everybody is of the top rank
                    term.RankID.RemoveAt(1);
        });
        play.Clock.PassDays(27 - Info(play).PVP_Day);
        // The race is on the last day of the term, with few enough points that the place isn't the
        // first. A wrong 1 in the list would otherwise go unnoticed.
        Fly(play, place: 1, reputation: 3000);
        play.Clock.PassDays(1);
        SPVPInfo[] rest = Info(play, RESULT.ERROR_PVP_REST_DAY).GrandMaster;
        int paid = play.Do<NetPVPDailyReward, NetPVPDailyRewardAck>(new(play.Header)).MasterRank;
        Assert.True(paid > 1);
        // The list on the day of rest must show the place that was paid, not one counted anew.
        Assert.Equal(paid, rest.Single(place => place.accID == play.Player.AccountID).rank);
        // In the new term the player hasn't raced and isn't listed among the best.
        play.Clock.PassDays(1);
        Assert.DoesNotContain(Info(play).GrandMaster, place => place.accID == play.Player.AccountID);
        // It isn't paid again.
        Assert.Equal(RESULT.ERROR_PVP_HAS_DAILY_REWARD, play.Fail<NetPVPDailyReward, NetPVPDailyRewardAck>(new(play.Header)));
    }

    [Fact]
    public void Season_with_the_setting_0_is_none()
    {
        // The seasons stay in the design and only their setting becomes 0, so the server has to
        // look at the setting and not just at the dates.
        using var play = new Play(design =>
        {
            design.SystemUnlock.Remove(ZDefine.SYSTEM_UNLOCK_ID_PVP);
            foreach (ActivityType season in design.Activity.Values.Select(row => row.ActivityType).Where(type => type.PVPEnable != 0))
                season.PVPEnable = 0;
        });
        Info(play, RESULT.ERROR_PVP_ID_NOT_FOUND);
    }

    [Fact]
    public void Flight_of_the_campaign_is_no_race_and_a_race_no_flight()
    {
        const long First = 20000101;
        using Play play = New();
        // Result only builds the request, so no race is under way yet.
        NetPVPStageResult race = Result(play, place: 1);
        play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, First, 0, 0));
        // The number is changed to that of the flight under way. The request then differs only in
        // its kind, and must be refused for that.
        Assert.Equal(RESULT.ERROR_PROCEDURE, play.Fail<NetPVPStageResult, NetPVPStageResultAck>(race with { StageID = First }));
        Enter(play);
        Assert.Equal(RESULT.ERROR_PROCEDURE,
            play.Fail<NetStageResult, NetStageResultAck>(new(play.Header, race.StageID, 0, 0, Best, 0, 0, 0, 9, 9)));
        // The refused result of the other kind mustn't have ended the race.
        play.Do<NetPVPStageResult, NetPVPStageResultAck>(race); // it is still under way
    }

    [Fact]
    public void No_race_is_like_the_last_and_nobody_meets_the_flight_of_a_moment_ago()
    {
        using Play play = New();
        NetPVPStageResult flown = Result(play, place: 4);
        Fly(play, place: 4);
        // The recordings are sorted, so that the same rivals in another order count as the same
        // race. Five starts follow each other without a result between them.
        string[][] races = [.. Enumerable.Range(0, 5)
            .Select(_ => Enter(play).OpponentList.Select(rival => rival.GameData).Order(StringComparer.Ordinal).ToArray())];
        Assert.DoesNotContain(flown.GameData, races.SelectMany(race => race));
        // Two of the five may be alike, but not all of them.
        Assert.True(races.Select(race => string.Concat(race)).Distinct().Count() > 1);
    }

    [Fact]
    public void Friends_in_a_race_count_among_those_that_look_alike()
    {
        using Play play = New();
        NetPVPStageResult flown = Result(play, place: 4);
        // The number counts the friends who have flown before this one. The limit for those who
        // look like the friend is 1 for 0 or 1 of them, 2 for 2, and 3 from there on.
        for (int friends = 0; friends < 10; friends++) // they all wear the first helmet
        {
            using Device friend = new Device(play.Servers.LoginAddress, $"{friends}").Enter();
            SPVPGameData[] field = friend.Ask<NetPVPStageEnter, NetPVPStageEnterAck>(
                new(play.Header, flown.StageID, play.Account.PVPJoin, 0, [])).OpponentList;
            // Up to three friends fly along, and others don't join two that look alike.
            Assert.InRange(field.Count(rival => rival.ImageIndex == friend.Account.ImageIndex), 0, Math.Clamp(friends, 1, 3));
            // The flight is handed in after the count, so it can appear from the next friend's
            // race on.
            friend.Ask<NetPVPStageResult, NetPVPStageResultAck>(flown);
        }
    }

    [Fact]
    public void Nobody_meets_a_flight_that_leaves_others_no_room_in_the_answer()
    {
        using Play play = New();
        using Device friend = new Device(play.Servers.LoginAddress, "friend").Enter();
        NetPVPStageResult flown = Result(play, place: 1) with { GameData = new string('空', 6000) }; // 18,000 bytes
        friend.Ask<NetPVPStageEnter, NetPVPStageEnterAck>(new(play.Header, flown.StageID, play.Account.PVPJoin, 0, []));
        // The large recording is accepted and the pilot gets a result. It just isn't shown to
        // others.
        Assert.Equal(RESULT.SUCCEED, friend.Ask<NetPVPStageResult, NetPVPStageResultAck>(flown).Result.ResponseCode);
        Assert.DoesNotContain(Enter(play).OpponentList, rival => rival.AccID == friend.AccountID);
    }

    [Fact]
    public void Flight_that_an_earlier_version_has_kept_too_large_is_left_out()
    {
        using var file = new StateFile(StateFile.InMemory);
        var players = new Players(file);
        Player player = players.Create("player"), friend = players.Create("friend");
        var races = new Races(file, players);
        // The same question is asked before and after the change, so the empty field at the end is
        // due to the size alone.
        races.Keep(friend.Id, 1, "cmVwbGF5");
        Assert.Single(races.Field(player, 1, 0, [], 7));
        // The recording is written straight into the table, past Keep, as a flight that is already
        // in the file would be.
        file.Execute("UPDATE Races SET Trace = $0", new string('空', 6000));
        Assert.Empty(races.Field(player, 1, 0, [], 7));
    }

    [Fact]
    public void Rival_is_the_same_pilot_wherever_one_meets_him()
    {
        using Play play = New();
        // The field is kept to compare these seven rivals with the group, their profiles and their
        // fleets after the race.
        SPVPGameData[] field = Enter(play).OpponentList;
        play.Do<NetPVPStageResult, NetPVPStageResultAck>(Result(play, place: 8));
        // Seven names and seven recordings that aren't empty also prove that there are seven
        // rivals.
        Assert.Equal((7, 7),
            (field.Select(rival => rival.PlayerName).Distinct().Count(),
                field.Select(rival => rival.GameData).Where(trace => trace.Length > 0).Distinct().Count()));
        // Faces can be told apart.
        Assert.InRange(field.Select(rival => rival.ImageIndex).Append(play.Account.ImageIndex)
            .CountBy(helmet => helmet).Max(same => same.Value), 1, 2);
        // The group has 20 places, and the seven from the race must be among them under the same
        // account numbers.
        SPVPInfo[] group = Info(play).Current;
        Assert.Equal(20, group.Length);
        foreach (SPVPGameData rival in field)
        {
            SPVPInfo listed = group.Single(place => place.accID == rival.AccID);
            NetGetPVPPlayerViewAck fleet = play.Do<NetGetPVPPlayerView, NetGetPVPPlayerViewAck>(new(play.Header, rival.AccID, false));
            PlayerView profile = Profile(play, rival.AccID);
            Assert.Equal(listed.rank, profile.RankingPVP);
            AchievementEntity[] medals = [.. play.All<AchievementEntity>(profile.Achievements)];
            // A medal counts for its own metal and those below it. One of level 3 that isn't done
            // adds to silver and copper, and one that is done adds to all three.
            Assert.Equal((profile.MedalGold, profile.MedalSilver, profile.MedalCopper),
                (medals.Count(medal => medal.Done), medals.Count(medal => medal.Done || medal.Level > 2),
                    medals.Count(medal => medal.Done || medal.Level > 1)));
            Assert.Equal([rival.PlayerName, rival.PlayerName, rival.PlayerName], [listed.name, fleet.PlayerName, profile.PlayerName]);
            Assert.Equal([rival.ImageIndex, rival.ImageIndex, rival.ImageIndex],
                [listed.ImageIndex, fleet.PlayerHelmet, profile.ImageIndex]);
            // The fleet comes as a protobuf message in Base64. Its leader must be an aircraft of
            // the design with some power, so an empty message fails.
            PVPPlayerView team = PVPPlayerView.Parser.ParseFrom(Convert.FromBase64String(fleet.FleetPData));
            Assert.True(play.Design.Airplanes.ContainsKey(team.Leader) && team.LPower > 0);
        }

        var own = PVPPlayerView.Parser.ParseFrom(Convert.FromBase64String(
            play.Do<NetGetPVPPlayerView, NetGetPVPPlayerViewAck>(new(play.Header, play.Player.AccountID, false)).FleetPData));
        // The leader in the view is the template of the aircraft, not its number in the player's
        // hangar, so it is looked up through the entity.
        Assert.Equal(play.Get<AirplaneEntity>(play.All<FleetPVP>(play.Account.FleetPVP).First().Leader!.Single()).Template, own.Leader);
    }

    [Fact]
    public void Stronger_friends_in_a_race_take_the_places_of_strong_rivals()
    {
        const int Own = 2000;
        using Play play = New();
        Strengthen(play.Player, Own);
        // The number of stronger rivals without friends is the upper limit for what follows.
        int alone = Stronger();
        for (int friends = 1; friends <= 3; friends++)
        {
            using Device friend = new Device(play.Servers.LoginAddress, $"{friends}").Enter();
            Strengthen(friend, 4 * Own);
            NetPVPStageResult flown = Result(play, place: 1);
            friend.Ask<NetPVPStageEnter, NetPVPStageEnterAck>(new(play.Header, flown.StageID, play.Account.PVPJoin, 0, []));
            friend.Ask<NetPVPStageResult, NetPVPStageResultAck>(flown);
            // With two friends, at least 2 rivals are stronger, as both fly along with four times
            // the might. There are no more than without friends, so they have taken places of
            // strong rivals and not been added to them.
            Assert.InRange(Stronger(), friends, alone);
        }

        static void Strengthen(Device device, int might)
        {
            // The aircraft that leads stays the same and only the might is set, so the strength of
            // the fleet is known exactly.
            var fleet = (FleetPVP)device.Store.getCoreObject(device.Account.FleetPVP![0])!;
            device.Ask<NetPVPFleetChange, NetPVPFleetChangeAck>(new(device.Header,
                [new FleetPVP_t(fleet.Leader!.Single().ID, 0, 0, 0, [0, 0, 0, 0], [0, 0, 0, 0], might, 0, [], [])]));
        }

        int Stronger() => Enter(play).OpponentList.Count(rival =>
        {
            var team = PVPPlayerView.Parser.ParseFrom(Convert.FromBase64String(
                play.Do<NetGetPVPPlayerView, NetGetPVPPlayerViewAck>(new(play.Header, rival.AccID, false)).FleetPData));
            // The strength of a rival is that of the leader, the wingmen and the supports
            // together, compared with the player's 2000.
            return team.LPower + team.Wingmans.Concat(team.Supports).Sum(plane => plane.Power) > Own;
        });
    }

    [Fact]
    public void Week_on_the_boards_is_paid_once_and_its_winner_is_remembered()
    {
        using Play play = New();
        NetLeaderboardGetAck Board(ELeaderboardType type) =>
            play.Do<NetLeaderboardGet, NetLeaderboardGetAck>(new(play.Header, type, Reputation));
        (ELeaderboardType here, ELeaderboardType world) =
            (ELeaderboardType.Leaderboard_Personal_Local, ELeaderboardType.Leaderboard_Personal_Global);
        // Before the first flight there is no place, which shows as rank 0 with a score of -1. The
        // hall of fame already has one winner.
        Assert.Equal((0, -1, 1), (Board(here).self_LB_Info.rank, Board(here).self_LB_Info.score, Board(here).HOF.Length));
        Fly(play, place: 8, reputation: 200_000); // more than all local rivals, less than the world's best
        Assert.Equal((1, 200_000, play.Player.AccountID),
            (Board(here).self_LB_Info.rank, Board(here).current[0].score, Board(here).current[0].accID));
        // The week began with this day: 8 hours are left of it and six whole days follow, 152
        // hours or 547,200 seconds.
        Assert.Equal((6 * 24 + 24 - Noon) * 3600, Board(here).LeftTime);

        // Two weeks later, the week that was flown has ended and a whole one without the player
        // lies after it. Both boards must still owe their pay.
        play.Clock.PassDays(14); // a player may stay away for a while
        Assert.Equal([(Reputation, here), (Reputation, world)],
            play.Do<NetLeaderboardGetRewardList, NetLeaderboardGetRewardListAck>(new(play.Header)).reward_info_list
                .Select(due => (due.LB_ID, due.type)));
        NetLeaderboardGetRewardAck paid = play.Do<NetLeaderboardGetReward, NetLeaderboardGetRewardAck>(new(play.Header, here, Reputation));
        Assert.Equal((1, 200_000, 2), (paid.rank, paid.score, paid.Rewards.Length));
        // The exact place in the world depends on the rivals, but it can't be the first, since the
        // world's best has more points.
        Assert.InRange(play.Do<NetLeaderboardGetReward, NetLeaderboardGetRewardAck>(new(play.Header, world, Reputation)).rank, 2, 400);
        Assert.Equal(RESULT.ERROR_NOT_QUALIFIED,
            play.Fail<NetLeaderboardGetReward, NetLeaderboardGetRewardAck>(new(play.Header, here, Reputation)));

        NetLeaderboardGetAck later = Board(here);
        // The hall of fame has grown by two ended weeks, and the player won the earlier one, so
        // the middle place is checked. In the running week there is no score again.
        Assert.Equal((3, 3, play.Player.AccountID, -1),
            (later.HOF.Length, later.totalHOFCount, later.HOF[1].accID, later.self_LB_Info.score));
        Assert.Equal(0, Board(world).HOF.Count(winner => winner.accID == play.Player.AccountID));
        Assert.Equal(100, later.current.Length);
    }

    [Fact]
    public void Profile_names_the_place_in_the_endless_run()
    {
        const long Run = 20100001, Week = 46000003;
        using Play play = New();
        Assert.Equal(0, Profile(play, play.Player.AccountID).RankingUnlimited);
        play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, Run, 0, 0));
        play.Do<NetStageResult, NetStageResultAck>(new(play.Header, Run, 0, 0, Best, 0, 0, 0, 30, 500));
        SLeaderboardInfo[] listed =
            play.Do<NetLeaderboardGet, NetLeaderboardGetAck>(new(play.Header, ELeaderboardType.Leaderboard_Personal_Local, Week)).current;
        Assert.Equal(play.Player.AccountID, listed[0].accID);
        // The first three include rivals, whose profiles must name the same place as the list,
        // just as the player's does.
        Assert.All(listed.Take(3), somebody => Assert.Equal(somebody.rank, Profile(play, somebody.accID).RankingUnlimited));
    }

    [Fact]
    public void Rewards_that_contradict_each_other_cost_only_the_pay_of_their_own_board()
    {
        const long Run = 20100001, Day = 46000002, Week = 46000003;
        using Play play = new(design =>
        {
            // Swapping the first two rewards of the daily board makes its places contradict its
            // pay. The weekly board keeps its own rows.
            IList<long> rewards = design.LeaderboardSetting[Day].LeaderboardRewardID;
            (rewards[0], rewards[1]) = (rewards[1], rewards[0]);
        });
        play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, Run, 0, 0));
        play.Do<NetStageResult, NetStageResultAck>(new(play.Header, Run, 0, 0, Best, 0, 0, 0, 30, 500));
        // Seven days end the day and the week of the flight, so both boards would have something
        // to pay.
        play.Clock.PassDays(7);
        long[] due = [.. play.Do<NetLeaderboardGetRewardList, NetLeaderboardGetRewardListAck>(new(play.Header)).reward_info_list
            .Select(board => board.LB_ID)];
        Assert.Contains(Week, due);
        Assert.DoesNotContain(Day, due);
    }

    [Fact]
    public void Nobody_is_further_today_than_this_week()
    {
        using Play play = New();
        SLeaderboardInfo[] Board(long id) =>
            play.Do<NetLeaderboardGet, NetLeaderboardGetAck>(new(play.Header, ELeaderboardType.Leaderboard_Personal_Local, id)).current;
        // Eight days lead over the end of a week, when both boards begin anew on the same day.
        for (int day = 0; day < 8; day++)
        {
            var week = Board(46000003).ToDictionary(somebody => somebody.accID, somebody => somebody.score);
            SLeaderboardInfo[] today = Board(46000002);
            Assert.InRange(today.Length, 20, 100);
            // The lookup also fails if somebody from today's first 20 is missing in the week. The
            // score of the week includes today, so it can't be lower.
            Assert.All(today.Take(20), somebody => Assert.InRange(somebody.score, 1, week[somebody.accID]));
            play.Clock.PassDays(1);
        }
    }

    [Fact]
    public void Player_has_the_same_place_in_the_list_and_below_it()
    {
        const long Run = 20100001, Day = 46000002;
        using Play play = New();
        // 18 hours lead to ten hours after the next day's beginning.
        play.Clock.Pass((24 - Noon + 10) * 3600); // when not everybody has flown yet
        play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, Run, 0, 0));
        // 350 points are few enough for a place among the rivals, where a difference between two
        // ways of counting would show.
        play.Do<NetStageResult, NetStageResultAck>(new(play.Header, Run, 0, 0, 350, 0, 0, 0, 30, 500));
        NetLeaderboardGetAck board = play.Do<NetLeaderboardGet, NetLeaderboardGetAck>(
            new(play.Header, ELeaderboardType.Leaderboard_Personal_Local, Day));
        // The place below the list and the one in it must agree, and the player may be listed only
        // once.
        Assert.Equal(board.self_LB_Info.rank, board.current.Single(somebody => somebody.accID == play.Player.AccountID).rank);
    }

    /// <summary>
    /// The condition for opening the arena is taken out of the design, so a new player can race at
    /// once.
    /// </summary>
    private static Play New() => new(design => design.SystemUnlock.Remove(ZDefine.SYSTEM_UNLOCK_ID_PVP));

    private static NetPVPInfoAck Info(Play play, RESULT state = RESULT.SUCCEED)
    {
        NetPVPInfoAck info = play.Player.Ask<NetPVPInfo, NetPVPInfoAck>(new(play.Header));
        // The state comes as the negative of its code. Such an answer is still filled in, so a
        // test can read the day and the lists from it on a day of rest.
        Assert.Equal(-(int)state, (int)info.Result.ResponseCode);
        return info;
    }

    private static PlayerView Profile(Play play, long account) =>
        play.Get<PlayerView>(play.Do<NetGetPlayerView, NetGetPlayerViewAck>(new(play.Header, account)).PlayerViewID);

    private static long Course(Play play, NetPVPInfoAck info)
    {
        // The player's rank counts from 1 and the list from 0.
        PVPRankSetting rank = play.Design.PVPRankSetting[play.Design.PVPSetting[info.PVP_id].RankID[play.Account.PVPRank - 1]];
        // The day counts from 1, too. If the course changed every 2 days and there were 3 of them,
        // day 1 would give 0, day 4 would give 3 / 2 = 1, and day 7 would give 3, which starts
        // again at 0.
        return rank.StageID[(int)((info.PVP_Day - 1) / play.Design.GameConfigs.PVPStageChange) % rank.StageID.Count];
    }

    private static NetPVPStageEnterAck Enter(Play play)
    {
        NetPVPInfoAck info = Info(play);
        return play.Do<NetPVPStageEnter, NetPVPStageEnterAck>(new(play.Header, Course(play, info), info.PVP_id, 0, []));
    }

    /// <summary>
    /// Nothing is sent here but the question for the state, which must be a usual day. The
    /// recording is the same short text for everybody unless a test changes it.
    /// </summary>
    private static NetPVPStageResult Result(Play play, int place, int reputation = Best) =>
        new(play.Header, Course(play, Info(play)), 0, reputation, 0, 0, 0, 9, 9, place, "cmVwbGF5");

    private static void Fly(Play play, int place, int reputation = Best)
    {
        // The start must come first, or the result is refused with ERROR_PROCEDURE.
        Enter(play);
        play.Do<NetPVPStageResult, NetPVPStageResultAck>(Result(play, place, reputation));
    }
}
