/*
 * Flies stages on a running server and checks what the answers and the player's account say
 * afterwards: energy, coins, grades, medals and what has opened. A flight is two requests in
 * order, NetStageEnter and then NetStageResult; a result without its entry is refused, except for
 * a story. Win builds the result of a won flight, which tests vary by replacing single values.
 * Status and Career ask the server for a stage and for the profile, and Update fetches what has
 * changed without a request of the player's. Tests move time with play.Clock, and some change the
 * design before the server starts.
 */
using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Server.Tests;

public sealed class FlightTests
{
    private const long First = 20000101;
    /// <summary>
    /// Stays locked until First is won, which makes it the sign that a win opens the next stage.
    /// </summary>
    private const long Second = 20000102;

    [Fact]
    public void Stage_is_paid_for_won_once_and_opens_the_next()
    {
        using var play = new Play();
        (int energy, int exp, int reputation, int stones) =
            (play.Account.ActionPoint, play.Account.Exp, play.Account.Reputation, play.Account.Stone);
        Assert.Equal((1, 0), (Status(play, First).Unlock, Status(play, Second).Unlock));
        Assert.Equal(RESULT.ERROR_NO_UNLOCK, play.Fail<NetStageEnter, NetStageEnterAck>(new(play.Header, Second, 0, 0)));
        Assert.Equal(RESULT.ERROR_PROCEDURE, play.Fail<NetStageResult, NetStageResultAck>(Win(play, First))); // was never entered

        play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, First, 0, 0));
        Assert.Equal(energy, play.Account.ActionPoint); // taken with the result
        play.Do<NetStageContinue, NetStageContinueAck>(new(play.Header, First));
        play.Do<NetStageContinue, NetStageContinueAck>(new(play.Header, First));
        Assert.Equal(stones - 20 - 40, play.Account.Stone); // each costs more

        NetStageResultAck won = play.Do<NetStageResult, NetStageResultAck>(Win(play, First));
        // Win reports 7 pieces of gold, each worth the stage's CoinValue.
        Assert.Equal((1000, 1000, (int)StageGrade.S, 7 * (int)play.Design.Stages[First].CoinValue),
            (won.Prestige, won.TotalPrestige, won.TotalRanking, won.DropCoin));
        Assert.All(new[] { won.StageReward, won.FirstReward, won.SReward }, Assert.NotEmpty);
        Assert.Equal((energy - 5, exp + (int)play.Design.Stages[First].PlayerExp, reputation + 1000),
            (play.Account.ActionPoint, play.Account.Exp, play.Account.Reputation));
        // Empty places in the crew have the ID 0 and are left out.
        Assert.All(play.All<WingmanEntity>(play.Get<Fleet>(play.Account.FleetMain![0]).WingmanList!.Where(id => id.ID != 0).ToArray()),
            pilot => Assert.Equal(38, pilot.Exp));
        // The first result used up the entry, so the same flight can't be turned in twice.
        Assert.Equal(RESULT.ERROR_PROCEDURE, play.Fail<NetStageResult, NetStageResultAck>(Win(play, First)));
        // Grade 0 is the best one, so RankS is 0 here because of the win and not for want of a
        // grade.
        Assert.Equal((true, 0, 1), (Status(play, First).Pass, Status(play, First).RankS, Status(play, Second).Unlock));

        play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, First, 0, 0));
        // Read again because the rewards since then may have changed the number of stones.
        stones = play.Account.Stone;
        play.Do<NetStageContinue, NetStageContinueAck>(new(play.Header, First));
        Assert.Equal(stones - 20, play.Account.Stone); // as cheap as in the flight before
        won = play.Do<NetStageResult, NetStageResultAck>(Win(play, First));
        Assert.Empty(won.FirstReward);
        Assert.Empty(won.SReward);
    }

    [Theory]
    [InlineData(300, 300)]
    [InlineData(0, 1000)] // also where the stage names no limit
    public void Nobody_finds_more_coins_than_a_flight_can_hold(int limit, int most)
    {
        using var play = new Play(design => design.Stages[First].CoinMax = limit);
        play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, First, 0, 0));
        // The gold found is the largest int, so multiplying it by a coin value above 1 would
        // overflow. The limit has to hold even so.
        int coins = play.Do<NetStageResult, NetStageResultAck>(
            Win(play, First) with { header = play.Header with { JsonData = """{"FoundGold":2147483647}""" } }).DropCoin;
        Assert.Equal(most, coins);
    }

    [Fact]
    public void A_stage_keeps_its_best_grade()
    {
        using var play = new Play();
        // Lower is better: flights graded 3, 4, 2, 0 and 1 leave the stage at 3, 3, 2, 0 and 0.
        // The answer to each flight still tells that flight's own grade.
        Assert.Equal([3, 3, 2, 0, 0], new[] { 3, 4, 2, 0, 1 }.Select(grade =>
        {
            play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, First, 0, 0));
            // With three equal parts the total can only be that same grade.
            Assert.Equal(grade, play.Do<NetStageResult, NetStageResultAck>(
                Win(play, First) with { GradeRank1 = grade, GradeRank2 = grade, GradeRank3 = grade }).TotalRanking);
            return Status(play, First).RankS;
        }));
    }

    [Fact]
    public void Won_stage_is_swept_for_tickets_and_energy()
    {
        using var play = new Play();
        long ticket = play.Design.GameConfigs.DirectWinToken;
        play.Supply(ticket, 5);
        // The tickets are there already, so it is the missing win that forbids the sweep.
        Assert.Equal(RESULT.ERROR_NOT_QUALIFIED, play.Fail<NetStageExpress, NetStageExpressAck>(new(play.Header, First, 0, 0, 1)));
        play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, First, 0, 0));
        play.Do<NetStageResult, NetStageResultAck>(Win(play, First));
        int energy = play.Account.ActionPoint;

        NetStageExpressAck swept = play.Do<NetStageExpress, NetStageExpressAck>(new(play.Header, First, 0, 0, 2));
        // Two runs bring two sets of rewards, twice the experience and 300 prestige each.
        Assert.Equal((2, 600, 2 * (int)play.Design.Stages[First].PlayerExp), (swept.StageReward.Length, swept.Prestige, swept.PlayerExp));
        // Each run takes 5 energy and one of the five tickets.
        Assert.Equal((energy - 10, 3), (play.Account.ActionPoint, play.Count(ticket)));
        // Three tickets don't pay for four runs.
        Assert.Equal(RESULT.ERROR_SHORT_OF_RESOURCE, play.Fail<NetStageExpress, NetStageExpressAck>(new(play.Header, First, 0, 0, 4)));
        // One flight and two swept runs. The flight counts the 500 miles that Win reports, a swept
        // run 1000.
        Assert.Equal((3, 500 + 2 * 1000), Career(play));
    }

    [Fact]
    public void Event_that_has_closed_is_neither_flown_nor_swept()
    {
        const long Coins = 20100101;
        using var play = new Play();
        // With a ticket in hand and the stage won below, nothing but the closing is left as a
        // reason to refuse the sweep.
        play.Supply(play.Design.GameConfigs.DirectWinToken, 1);
        // The stage is open on some days only, so the clock moves on until it is, whatever day the
        // test begins on.
        while (Status(play, Coins).Unlock == 0)
            play.Clock.PassDays(1);
        play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, Coins, 0, 0));
        play.Do<NetStageResult, NetStageResultAck>(Win(play, Coins));

        play.Clock.PassDays(1);
        Update(play);
        Assert.Equal(RESULT.ERROR_ACTIVITY_CLOSE, play.Fail<NetStageEnter, NetStageEnterAck>(new(play.Header, Coins, 0, 0)));
        Assert.Equal(RESULT.ERROR_ACTIVITY_CLOSE, play.Fail<NetStageExpress, NetStageExpressAck>(new(play.Header, Coins, 0, 0, 1)));
    }

    [Fact]
    public void Sweep_finds_as_many_chests_as_its_runs_would()
    {
        const long Boss = 20000105;
        using var play = new Play();
        play.Supply(play.Design.GameConfigs.DirectWinToken, 5);
        // Each win opens the next stage, so the four before the boss have to be flown in this
        // order.
        foreach (long stage in new[] { First, First + 1, First + 2, First + 3, Boss })
        {
            play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, stage, 0, 0));
            play.Do<NetStageResult, NetStageResultAck>(Win(play, stage)); // the boss has three chests a day: one is gone now
        }

        // Three runs find just the two chests left today, and one more run finds none. The runs
        // themselves still succeed.
        Assert.Equal((2, 0), (Chests(3), Chests(1)));
        play.Clock.PassDays(1);
        Assert.Equal(1, Chests(1));

        // The bonus lists the contents of all chests in one row. Divided by the number of things
        // in one chest it gives the chests: with three things in each, six make two.
        int Chests(int runs) => play.Do<NetStageExpress, NetStageExpressAck>(new(play.Header, Boss, 0, 0, runs)).BonusReward.Length
            / play.Design.Give[play.Design.Stages[Boss].ExtraReward].GiveType.Count;
    }

    [Theory]
    [InlineData(0)]
    [InlineData(5000)] // the seconds since 1970 fill 32 bits by then
    public void Energy_comes_back_and_a_new_day_brings_new_rewards(int later)
    {
        using var play = new Play();
        play.Clock.PassDays(later);
        int full = play.Account.MaximumActionPoint;
        play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, First, 0, 0));
        play.Do<NetStageResult, NetStageResultAck>(Win(play, First));
        // Time for two points, so the 5 that the flight took are down to 3.
        play.Clock.Pass(play.Design.GameConfigs.ActionPointRecoverUnit * 2);
        Update(play);
        Assert.Equal(full - 5 + 2, play.Account.ActionPoint);
        // Long enough to fill up many times over, yet the energy stops at its maximum.
        play.Clock.Pass(100_000);
        Update(play);
        Assert.Equal(full, play.Account.ActionPoint);

        for (int day = 1; day <= 30; day++)
        {
            play.Do<NetGetLoginReward, NetGetLoginRewardAck>(new(play.Header, false));
            Assert.Equal(RESULT.ERROR_ALREADY_GOT_LOGINREWARD,
                play.Player.Ask<NetGetLoginReward, NetGetLoginRewardAck>(new(play.Header, false)).Result.ResponseCode);
            // Day 28 gives 27 % 28 + 1 = 28 and day 29 gives 28 % 28 + 1 = 1.
            Assert.Equal((day - 1) % 28 + 1, play.Account.LoginRewardCount); // four weeks, then from the start
            play.Clock.PassDays(1);
        }
    }

    /// <summary>The result of a flight counts it up like this.</summary>
    [Fact]
    public void Each_level_brings_its_energy_and_room_for_more()
    {
        using var play = new Play();
        int energy = play.Account.ActionPoint;
        play.Servers.Patron.Teach(play.Player.AccountID, 5000);
        Update(play);
        // The levels passed on the way, each of which adds its own energy: whoever rises from 1 to
        // 3 at once gets the rows of both 2 and 3. The maximum comes from the last row, which
        // relies on the rows being in order of level.
        Level2AP[] reached =
            [.. play.Design.GameConfigs.Level2ActionPointMax.Where(row => row.Level > 1 && row.Level <= play.Account.Level)];
        Assert.Equal((energy + reached.Sum(row => row.LevelUp), reached[^1].MaximumActionPoint),
            (play.Account.ActionPoint, play.Account.MaximumActionPoint));
    }

    [Fact]
    public void Deeds_become_medals()
    {
        using var play = new Play();
        // Enemies destroyed: 100, 1000, 10000.
        AchievementEntity medal = play.All<AchievementEntity>(play.Account.Achievements).Single(one => one.Template == 32008001);
        Assert.Equal(RESULT.ERROR_ACHIEVEMENT_REWARD_NOT_FOUND,
            play.Fail<NetAchievementReceiveReward, NetAchievementReceiveRewardAck>(new(play.Header, medal.SerialNumber)));
        play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, First, 0, 0));
        // 1500 is past the first two steps and short of the third.
        play.Do<NetStageResult, NetStageResultAck>(Win(play, First) with { TotalKill = 1500 });
        medal = play.Get<AchievementEntity>(medal.ID);
        // This bit is set while a medal waits to be collected and goes out with the last one.
        Assert.Equal(4, play.Account.ServerNotify & 4);
        // The level doesn't rise with the deeds but with each reward collected, so it is still 1.
        Assert.Equal((1500, true, 1), (medal.Value, medal.HasReward, medal.Level));

        Assert.NotEmpty(play.Do<NetAchievementReceiveReward, NetAchievementReceiveRewardAck>(new(play.Header, medal.SerialNumber)).Reward);
        Assert.Equal((true, 2), (medal.HasReward, medal.Level)); // it was enough for two
        play.Do<NetAchievementReceiveReward, NetAchievementReceiveRewardAck>(new(play.Header, medal.SerialNumber));
        Assert.Equal(0, play.Account.ServerNotify & 4);
        // The two collected steps gave one copper and one silver medal. Level 3 needs 10000, so
        // nothing waits any more.
        Assert.Equal((false, 3, 1, 1), (medal.HasReward, medal.Level, play.Account.MedalCopper, play.Account.MedalSilver));
    }

    [Fact]
    public void Pilot_who_reaches_his_best_in_a_flight_counts_for_a_medal_once()
    {
        // With so much experience and a top level of 2, the first flight takes the whole crew to
        // their best.
        using var play = new Play(design =>
        {
            design.Stages[First].WingmanExp = 1000;
            foreach (Wingman pilot in design.Wingmen.Values)
                pilot.MaxLV = 2;
        });
        AchievementEntity medal = play.All<AchievementEntity>(play.Account.Achievements).Single(one => one.Template == 32006001);
        CoreID[] crew = [.. play.All<Fleet>(play.Account.FleetMain).First().WingmanList!.Where(pilot => pilot.ID != 0)];
        for (int flight = 0; flight < 2; flight++)
        {
            play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, First, 0, 0));
            play.Do<NetStageResult, NetStageResultAck>(Win(play, First));
            // The same pilots are still at their best after the second flight, but the count must
            // stay at the size of the crew.
            Assert.Equal((crew.Length, true), (medal.Value, medal.HasReward));
        }
    }

    [Fact]
    public void Medal_for_a_tier_waits_for_its_last_aircraft()
    {
        using var play = new Play();
        AchievementEntity medal = play.All<AchievementEntity>(play.Account.Achievements).Single(one => one.Template == 32005001);
        // The aircraft of the first tier that a new player doesn't own yet.
        long[] missing = [.. play.Design.Airplanes.Where(row => row.Value.Tier == Tier.Tier1).Select(row => row.Key)
            .Except(play.All<AirplaneEntity>(play.Account.AirplaneBackpack).Select(owned => owned.Template))];
        foreach (long aircraft in missing)
        {
            // Brings the medal up to date with the gift of the round before, so the check below
            // holds right up to the last missing aircraft.
            Update(play);
            Assert.False(medal.HasReward);
            play.Servers.Patron.Give(play.Player.AccountID, aircraft, 1);
        }

        Update(play);
        // Had nothing been missing, the loop would have checked nothing, so that case fails as
        // well.
        Assert.True(missing.Length > 0 && medal.HasReward);
    }

    [Fact]
    public void Medal_for_kinds_of_aircraft_doesnt_count_one_again_that_was_sold()
    {
        const long Fledgling = 212100;
        using var play = new Play();
        AchievementEntity medal = play.All<AchievementEntity>(play.Account.Achievements).Single(one => one.Template == 32001001);
        // Serves as the number of kinds, which holds as long as a new player owns no aircraft
        // twice.
        int kinds = play.Account.AirplaneBackpack!.Count;
        for (int i = 0; i < 2; i++)
        {
            long bought = play.Do<NetAirplaneBuy, NetAirplaneBuyAck>(new(play.Header, Fledgling, 2)).AirplaneEntityID;
            play.Do<NetAirplaneSelling, NetAirplaneSellingAck>(new(play.Header, [bought]));
        }

        // Bought and sold twice, the new kind adds one: the sale takes nothing away, and the
        // second purchase adds nothing.
        Assert.Equal(kinds + 1, medal.Value);
    }

    [Fact]
    public void Story_is_told_without_taking_off_and_rewarded_once()
    {
        const long Story = 20100131, Before = 20000101;
        using var play = new Play();
        // Sent without NetStageEnter before it, and with nothing achieved.
        NetStageResult told = new(play.Header, Story, 0, 0, 0, 0, 0, 0, 0, 0);
        Assert.Equal(RESULT.ERROR_NO_UNLOCK, play.Fail<NetStageResult, NetStageResultAck>(told));
        play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, Before, 0, 0));
        play.Do<NetStageResult, NetStageResultAck>(Win(play, Before));
        // Read after the flight, so that any cost of the story would show.
        int energy = play.Account.ActionPoint;
        Assert.NotEmpty(play.Do<NetStageResult, NetStageResultAck>(told).FirstReward);
        // Telling it again is no error, it just brings nothing.
        Assert.Empty(play.Do<NetStageResult, NetStageResultAck>(told).FirstReward);
        Assert.Equal((true, 0, energy), (Status(play, Story).Pass, Status(play, Story).RankS, play.Account.ActionPoint));
        Assert.Equal((1, 500), Career(play)); // a story isn't counted as a flight
    }

    [Fact]
    public void Clock_that_was_ahead_makes_nobody_wait_longer()
    {
        using var play = new Play();
        int full = play.Account.MaximumActionPoint;
        AirplaneEntity aircraft = play.All<AirplaneEntity>(play.Account.AirplaneBackpack).First();
        play.Clock.PassDays(5000); // beyond 2038: the seconds since 1970 fill 32 bits by then
        play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, First, 0, 0));
        play.Do<NetStageResult, NetStageResultAck>(Win(play, First));
        // Starts a wait on the aircraft's engine, and the next request one at the bar. Both begin
        // while the clock is 5000 days ahead.
        play.Do<NetAirplaneEquipUpgrade, NetAirplaneEquipUpgradeAck>(new(play.Header, aircraft.SerialNumber, 0, EEquipUpMode.CD));
        play.Do<NetBarFreeShotGet, NetBarFreeShotGetAck>(new(play.Header));
        (long, long) waits = BarWaits();
        play.Clock.PassDays(-5000);
        // What remains must be the same after the clock goes back. Counted from the stored times
        // alone, it would be 5000 days longer.
        Assert.Equal(waits, BarWaits());
        // The end of the wait is kept in seconds since 1970 and has moved back with the clock, to
        // one minute from now.
        Assert.Equal(play.Clock.GetUtcNow().ToUnixTimeSeconds() + 60, aircraft.EngineUpCD);
        // Five units give back the 5 energy of the flight, so recovery counts from the corrected
        // time as well.
        play.Clock.Pass(play.Design.GameConfigs.ActionPointRecoverUnit * 5);
        Update(play);
        Assert.Equal(full, play.Account.ActionPoint);

        (long Voucher, long Guests) BarWaits() => (
            play.Do<NetBarFreeShotCoolDown, NetBarFreeShotCoolDownAck>(new(play.Header)).remainingSec,
            play.Do<NetBarWingmanList, NetBarWingmanListAck>(new(play.Header, EBarWingmanListType.BarWingmanListType_Get)).remainingSec);
    }

    [Fact]
    public void Parts_of_the_lobby_open_with_the_change_that_reaches_them()
    {
        const long System = 41019900, Level2 = 43019902;
        // Puts an invented condition in place, so the test knows that reaching level 2 is what
        // opens this part.
        using var play = new Play(design =>
        {
            design.Unlocks[Level2] = new Unlock { UnlockCondition = new UnlockType { PlayerLV = 2 } };
            design.SystemUnlock[System] = new Design.SystemUnlock { UnlockID = Level2, ServerCheck = true, SaveFlag = 60 };
        });
        bool IsOpen() => play.Account.SystemUnlocks!.Any(id => id.ID == System);
        Assert.Equal(RESULT.ERROR_NO_UNLOCK, play.Fail<NetSystemUnlockSet, NetSystemUnlockSetAck>(new(play.Header, System)));
        // Ends with the level and not after a number of flights, so it doesn't depend on how much
        // experience one brings.
        for (int flight = 0; play.Account.Level < 2; flight++)
        {
            Assert.False(IsOpen());
            play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, First, 0, 0));
            play.Do<NetStageResult, NetStageResultAck>(Win(play, First));
        }

        // No request comes between the last flight and this check, so the answer to that flight
        // must already have brought the change.
        Assert.True(IsOpen());
    }

    [Fact]
    public void Difficulty_opens_with_its_first_flight_however_high_the_level()
    {
        const long Hard = 41010120, FirstHard = 20000201;
        using var play = new Play();
        play.Servers.Patron.SkipTutorial(play.Player.AccountID);
        // Enough experience that the level can't be what keeps the difficulty shut.
        play.Servers.Patron.Teach(play.Player.AccountID, 60_000);
        // The five stages of the first difficulty. Before each flight the harder one must still be
        // closed, so it is the fifth win that opens it.
        for (long stage = First; stage <= First + 4; stage++)
        {
            Assert.Equal((0, false), (Status(play, FirstHard).Unlock, IsOpen()));
            play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, stage, 0, 0));
            play.Do<NetStageResult, NetStageResultAck>(Win(play, stage));
        }

        Assert.Equal((1, true), (Status(play, FirstHard).Unlock, IsOpen()));

        bool IsOpen() => play.Account.SystemUnlocks!.Any(id => id.ID == Hard);
    }

    [Fact]
    public void Once_all_test_flights_wait_the_next_one_takes_the_whole_time_after_a_flight()
    {
        using var play = new Play();
        play.Servers.Patron.Practise(play.Player.AccountID);
        int wait = (int)play.Design.GameConfigs.StageTryoutResetTime;
        int most = (int)play.Design.GameConfigs.StageTryoutMaxNum;
        // Half a wait more than it takes to fill up: with a wait of 100 and at most 3 flights, 100
        // * 7 / 2 = 350. If this spare half counted, the next flight would come back too early.
        play.Clock.Pass(wait * (2 * most + 1) / 2);
        Assert.Equal(most, Waiting());
        long stage = play.Design.StageTryout[play.Account.TryoutIDs![0].ID].StageID;
        play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, stage, 0, 0));
        play.Do<NetStageResult, NetStageResultAck>(Win(play, stage));
        // One minute short of a whole wait after the flight; the step below goes one minute beyond
        // it.
        play.Clock.Pass(wait - 60);
        Assert.Equal(most - 1, Waiting());
        play.Clock.Pass(120);
        Assert.Equal(most, Waiting());

        int Waiting()
        {
            Career(play); // any request counts them anew
            return play.Account.TryoutIDs!.Count;
        }
    }

    /// <summary>
    /// A win with the best grades and 500 miles. The gold is part of the JSON in the header, so a
    /// test that replaces that text replaces everything in it.
    /// </summary>
    private static NetStageResult Win(Play play, long stage) => new(
        play.Header with
        {
            JsonData = """{"FoundGold":7,"QTESucceedTimes":0,"ContinueTimes":2,"KillBossCount":1,"SurvivedSeconds":95,"TotalDamage":950}""",
        },
        stage, 0, 0, 1000, 0, 1, 0, 30, 500);

    /// <summary>Flights and miles, as the profile shows them beside each other.</summary>
    private static (int Flights, int Miles) Career(Play play)
    {
        // The answer only names the view, which is then looked up among the objects the device has
        // received.
        PlayerView profile = play.Get<PlayerView>(
            play.Do<NetGetPlayerView, NetGetPlayerViewAck>(new(play.Header, play.Player.AccountID)).PlayerViewID);
        return (profile.CareerPass, profile.CareerMileage);
    }

    private static StageStatus Status(Play play, long stage) =>
        play.Do<NetStageStatus, NetStageStatusAck>(new(play.Header, [stage], 0)).StageStatusList.Single();

    /// <summary>
    /// The device knows no more than the answers have told it. After the clock has moved or Patron
    /// has changed something, the account and objects such as a medal show it only once a request
    /// like this has been answered.
    /// </summary>
    private static void Update(Play play) => play.Do<NetGetPlayerUpdate, NetGetPlayerUpdateAck>(new(play.Header, play.Player.AccountID));
}
