using Zentor.Networking;

namespace Zentor.Server.Tests;

/// <summary>Clocks that were wrong and have been put right, or are moved to and fro on purpose.</summary>
public sealed class WrongClockTests
{
    [Fact]
    public void Day_that_was_rewarded_counts_once()
    {
        using var play = new Play();
        Assert.Equal([true, true, false, false, false, true, false, true, true], new[] { 0, 1, -1, 1, 0, 365, -365, 1, 1 }.Select(days =>
        {
            play.Clock.PassDays(days);
            play.Do<NetGetPlayerUpdate, NetGetPlayerUpdateAck>(new(play.Header, play.Player.AccountID));
            RESULT[] codes = [.. new[] { true, false }
                .Select(newbie => play.Player.Ask<NetGetLoginReward, NetGetLoginRewardAck>(new(play.Header, newbie)).Result.ResponseCode)];
            Assert.Equal(codes[0], codes[1]);
            return codes[0] == RESULT.SUCCEED;
        }));
        const long DaysPlayed = 32009001;
        Assert.Equal(5, play.All<AchievementEntity>(play.Account.Achievements).Single(medal => medal.Template == DaysPlayed).Value);
    }

    [Fact]
    public void Transfer_begun_while_the_clock_was_ahead_locks_nobody_out()
    {
        using var play = new Play();
        using Device other = new Device(play.Servers.LoginAddress, "other").Enter();
        play.Clock.PassDays(365);
        string code = play.Player.AskForTransfer();
        play.Clock.PassDays(-365);
        Assert.Equal(RESULT.ERROR_DATA_NOT_EXIST,
            other.Ask<NetDoAccountTransfer, NetDoAccountTransferAck>(new(other.Header, code)).Result.ResponseCode);
        Assert.Equal(RESULT.SUCCEED, play.Player.Login().Result.ResponseCode);
        Assert.NotEqual(code, play.Player.AskForTransfer());
    }

    [Fact]
    public void Boards_go_on_after_a_week_in_another_year()
    {
        const long Reputation = 46000001, Stage = 20000101;
        const ELeaderboardType Here = ELeaderboardType.Leaderboard_Personal_Local;
        using var play = new Play();
        void Fly()
        {
            play.Do<NetStageEnter, NetStageEnterAck>(new(play.Header, Stage, 0, 0));
            play.Do<NetStageResult, NetStageResultAck>(new(play.Header, Stage, 0, 0, 200_000, 0, 0, 0, 30, 500));
            play.Do<NetLeaderboardGet, NetLeaderboardGetAck>(new(play.Header, Here, Reputation));
        }

        RESULT Collect() =>
            play.Player.Ask<NetLeaderboardGetReward, NetLeaderboardGetRewardAck>(new(play.Header, Here, Reputation)).Result.ResponseCode;
        play.Clock.PassDays(364);
        Fly();
        play.Clock.PassDays(7);
        Assert.Equal([RESULT.SUCCEED, RESULT.ERROR_NOT_QUALIFIED], [Collect(), Collect()]);
        play.Clock.PassDays(-371);
        Assert.Equal(RESULT.ERROR_NOT_QUALIFIED, Collect());
        Fly();
        play.Clock.PassDays(7);
        Assert.Equal([RESULT.SUCCEED, RESULT.ERROR_NOT_QUALIFIED], [Collect(), Collect()]);

        play.Clock.PassDays(7);
        Fly();
        play.Clock.PassDays(-7);
        Assert.Equal(RESULT.ERROR_NOT_QUALIFIED, Collect()); // that week has only begun
        Fly();
        play.Clock.PassDays(7);
        Assert.Equal([RESULT.SUCCEED, RESULT.ERROR_NOT_QUALIFIED], [Collect(), Collect()]);
    }

    [Fact]
    public void Tasks_of_the_day_change_again_as_soon_as_the_clock_is_right()
    {
        using var play = new Play();
        long Next() => play.Get<Season>(play.Do<NetSeasonInfo, NetSeasonInfoAck>(new(play.Header)).SeasonID).DayRefresh
            - play.Clock.GetUtcNow().ToUnixTimeSeconds();
        play.Clock.PassDays(365);
        long day = Next();
        play.Clock.PassDays(-365);
        play.Player.Login();
        Assert.Equal(day, Next());
    }

    [Fact]
    public void An_aircraft_of_a_later_version_locks_nobody_out()
    {
        const long Later = 1;
        using var play = new Play();
        play.Servers.Patron.Look(play.Player.AccountID,
            player => player.Find<AirplaneEntity>(player.Account.AirplaneBackpack![0].ID)!.Template = Later);
        play.Clock.PassDays(-1);
        Assert.Equal(RESULT.SUCCEED,
            play.Player.Ask<NetGetPlayerUpdate, NetGetPlayerUpdateAck>(new(play.Header, play.Player.AccountID)).Result.ResponseCode);
    }

    [Fact]
    public void Letters_written_before_the_clock_was_set_are_still_there()
    {
        using var play = new Play();
        int Letters(Device device) => device.Ask<NetMailCount, NetMailCountAck>(new(device.Header, device.AccountID)).TotalCount;
        int usual = Letters(play.Player);
        play.Clock.PassDays(-9700);
        using Device late = new Device(play.Servers.LoginAddress, "late").Enter();
        play.Clock.PassDays(9700);
        Assert.Equal((usual, true), (Letters(late), usual > 0));
    }
}
