/*
 * Runs local servers twice or more on one folder, so that later ones must carry on from the
 * database that earlier ones, or the packed file, left there. The tests differ in how that state
 * arises: by Unpack, by a stay in the wrong year, or by play under another beginning of the day.
 * Most then hand over to GoesOn, which starts servers with the new beginning and follows races,
 * rank and pass until the next term. Each server has to be stopped before another opens the
 * folder, hence the blocks around the first ones.
 */
using System.IO.Compression;
using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Server.Tests;

/// <summary>
/// A player's season and arena term continue after a move to another time zone and with another version of the program.
/// </summary>
public sealed class TermTests : IDisposable
{
    private const long PassShop = 37000200;
    private const string Code = "jDUNCOMZIj4YitV9oucB7mecOqiPOBK9btxEEMMRun4"; // of the device that plays the packed file

    /// <summary>
    /// A folder for each test case, as xUnit creates the class anew for each. Servers started one
    /// after another in a test share it.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// The file is of a player who began on the term's first evening, July 19 at
    /// 21:00 UTC, on servers whose days began at 3:00 UTC.
    /// </summary>
    [Theory]
    [InlineData(3)]
    [InlineData(12)]
    [InlineData(20)]
    [InlineData(22)]
    public async Task Game_saved_by_an_earlier_program_goes_on_in_its_terms(int dayBegins)
    {
        Unpack();
        await GoesOn(dayBegins, Code, races: 3, rank: 3);
    }

    [Fact]
    public async Task Evening_on_a_computer_that_has_lost_the_time_ends_no_term()
    {
        Unpack();
        var clock = new ManualClock();
        clock.PassDays(-9700); // the end of 1999
        // The servers run for two days with the wrong date and are stopped at the end of the
        // block. GoesOn then starts others at the right time and must find races, rank and pass
        // untouched.
        await using (LocalServers servers = Start(DesignAt(3), clock))
        {
            using Device device = new Device(servers.LoginAddress, "evening") { Code = Code }.Enter();
            for (int day = 0; day < 2; day++)
            {
                device.Ask<NetPVPInfo, NetPVPInfoAck>(new(device.Header));
                Assert.Equal(RESULT.SUCCEED, device.Ask<NetSeasonInfo, NetSeasonInfoAck>(new(device.Header)).Result.ResponseCode);
                clock.PassDays(1);
            }
        }

        await GoesOn(3, Code, races: 3, rank: 3);
    }

    /// <summary>
    /// The numbers are the hours in UTC at which a day begins: 22 for UTC+6 and 3 for UTC+1 are
    /// both 4:00 local time. At 21:00 UTC a day that begins at 22 has an hour left, while one that
    /// begins at 20 is an hour old.
    /// </summary>
    [Theory]
    [InlineData(22, 3)] // from UTC+6 to UTC+1
    [InlineData(3, 22)]
    [InlineData(20, 19)]
    public async Task Computer_that_moves_to_another_zone_takes_season_and_arena_along(int from, int to)
    {
        string code;
        ManualClock clock = FirstEvening();
        AllDataSheet design = DesignAt(from);
        await using (LocalServers servers = Start(design, clock))
        {
            using Device device = new Device(servers.LoginAddress).Enter();
            // Kept for GoesOn, where a new device needs it to reach the same account.
            code = device.Code;
            servers.Patron.Give(device.AccountID, ZDefine.ITEM_STONE, 5000);
            Assert.Equal(RESULT.SUCCEED, device.Ask<NetBuyShopItem, NetBuyShopItemAck>(
                new(device.Header, PassShop, design.ShopSetting[PassShop].PageType.Pass.ShopItemID, 1)).Result.ResponseCode);
            NetPVPInfoAck info = device.Ask<NetPVPInfo, NetPVPInfoAck>(new(device.Header));
            // A new player is at the first rank and on the first course, hence both zeros.
            long course = design.PVPRankSetting[design.PVPSetting[info.PVP_id].RankID[0]].StageID[0];
            Assert.Equal(RESULT.SUCCEED,
                device.Ask<NetPVPStageEnter, NetPVPStageEnterAck>(new(device.Header, course, info.PVP_id, 0, [])).Result.ResponseCode);
            Assert.Equal(RESULT.SUCCEED, device.Ask<NetPVPStageResult, NetPVPStageResultAck>(
                new(device.Header, course, 0, 50_000, 0, 0, 0, 9, 9, 1, "")).Result.ResponseCode);
        }

        await GoesOn(to, code, races: 1, rank: 1, "device");
    }

    [Fact]
    public async Task After_a_flight_to_the_west_the_arenas_chests_are_there_until_the_days_end()
    {
        string code;
        ManualClock clock = FirstEvening();
        await using (LocalServers servers = Start(DesignAt(4), clock))
        {
            using Device device = new Device(servers.LoginAddress).Enter();
            code = device.Code;
            device.Ask<NetPVPInfo, NetPVPInfoAck>(new(device.Header));
        }

        // From 21:00 to 5:00 UTC. By the old beginning at 4:00 a new day is an hour old; by the
        // new one at 12:00 the day still has seven hours left.
        clock.Pass(8 * 3600);
        AllDataSheet design = DesignAt(12);
        await using LocalServers there = Start(design, clock);
        using Device evening = new Device(there.LoginAddress, "device") { Code = code }.Enter();
        evening.Ask<NetPVPInfo, NetPVPInfoAck>(new(evening.Header));
        // The stars must last until the next day begins by the new design's reckoning.
        Assert.Equal(design.BeginOf(design.DayOf(clock.GetUtcNow().ToUnixTimeSeconds()) + 1), evening.Account.PVPStarRefresh);
    }

    private void Unpack()
    {
        // Written under the name that the servers look for in their folder, so it has to be there
        // before Start.
        using var packed = new GZipStream(File.OpenRead(Path.Combine(AppContext.BaseDirectory, "Saves", "version-2.db.gz")),
            CompressionMode.Decompress);
        using FileStream file = File.Create(Path.Combine(_folder, "players.db"));
        packed.CopyTo(file);
    }

    private async Task GoesOn(int dayBegins, string code, int races, int rank, string uid = "evening")
    {
        ManualClock clock = FirstEvening();
        clock.PassDays(3);
        await using LocalServers servers = Start(DesignAt(dayBegins), clock);
        using Device device = new Device(servers.LoginAddress, uid) { Code = code }.Enter();
        (long, bool, bool) Has()
        {
            // Codes below SUCCEED are accepted too, not only success itself.
            Assert.True(device.Ask<NetPVPInfo, NetPVPInfoAck>(new(device.Header)).Result.ResponseCode <= RESULT.SUCCEED);
            bool isOwner = device.Ask<NetGetAccPassInfo, NetGetAccPassInfoAck>(new(device.Header, [PassShop])).PassList.Single().ObtainPass;
            // The number of races is read from the servers' own records; rank and pass are seen as
            // the player sees them.
            return (servers.Patron.Look(device.AccountID, player => player.Records[State.Record.ArenaRaces]),
                device.Account.PVPRank >= rank, isOwner);
        }

        Assert.Equal((races, true, true), Has());
        // Three days and 21 make 24 days after the first evening, still in the same term; seven
        // more make 31 and lead into the next.
        clock.PassDays(21);
        Assert.Equal((races, true, true), Has());
        clock.PassDays(7); // the next term
        // Races and pass are gone in the new term. A rank of 3 is lost as well, but rank 1 is the
        // lowest, so that comparison still holds for a player who never rose.
        Assert.Equal((0, rank == 1, false), Has());
    }

    private LocalServers Start(AllDataSheet design, ManualClock clock) =>
        LocalServers.Start(new ServerSettings { Folder = _folder, Design = design, Clock = clock, Built = ManualClock.Built });

    private static ManualClock FirstEvening()
    {
        var clock = new ManualClock();
        // 321 hours after the clock's start.
        clock.Pass((13 * 24 + 9) * 3600);
        return clock;
    }

    private static AllDataSheet DesignAt(int dayBegins)
    {
        // A copy, because Rows.Design is shared and the changes below must not reach other tests.
        AllDataSheet design = Rows.Design.Clone();
        // Without this row, the arena is open to a new player at once.
        design.SystemUnlock.Remove(ZDefine.SYSTEM_UNLOCK_ID_PVP);
        design.GameConfigs.TimeZone = dayBegins;
        return design;
    }
}
