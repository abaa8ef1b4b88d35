/*
 * Checks login, account ownership, transfer, privacy and the start and stop of the servers, using
 * Device as the game client. xUnit makes a new instance for each test, so InitializeAsync starts
 * servers on a fresh temporary folder and DisposeAsync stops them and deletes it. Tests that need
 * other settings start further servers in subfolders, which vanish along with it. Those that
 * depend on time use a Play, whose clock they can move.
 */
using System.Text;
using System.Text.Json.Nodes;
using Zentor.Core;
using Zentor.Networking;

namespace Zentor.Server.Tests;

public sealed class LoginTests : IAsyncLifetime
{
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;
    /// <summary>
    /// Set by InitializeAsync before a test runs. A test may stop these servers and put others in
    /// their place, which DisposeAsync then stops.
    /// </summary>
    private LocalServers _servers = null!;

    public Task InitializeAsync()
    {
        // Only the social id "somebody" counts as proven here, whatever comes with it. Tests use
        // other names to provoke a refusal.
        _servers = LocalServers.Start(
            new ServerSettings { Folder = _folder, Design = Rows.Design, ProvesSocialID = (id, _) => id == "somebody" });
        return Task.CompletedTask;
    }

    public async Task DisposeAsync()
    {
        // The servers hold files in the folder, so they must stop before it is deleted. One test
        // has already stopped them by now, so stopping twice has to work.
        await _servers.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void First_name_is_one_that_the_player_can_read()
    {
        using Device chinese = new Device(_servers.LoginAddress, "one") { Language = "zh_cn" }.Enter(),
            german = new Device(_servers.LoginAddress, "two") { Language = "de_de" }.Enter();
        Assert.All(chinese.Account.PlayerName, letter => Assert.InRange(letter, '\u4E00', '\u9FFF'));
        Assert.All(german.Account.PlayerName, letter => Assert.True(char.IsAscii(letter)));
    }

    [Fact]
    public void Everything_comes_whatever_the_size_of_its_parts()
    {
        using Device device = new Device(_servers.LoginAddress).Enter();
        Account account = device.Account;
        // With default settings an account begins with the tutorial behind it. Tests about
        // beginners set FirstTutorialStep to 0.
        Assert.Equal(ZDefine.GUIDE_FINISHED_STEP, account.Tutorial_Steps);
        foreach (IReadOnlyList<CoreID>? list in new[]
        {
            account.AirplaneBackpack, account.WingmanBackpack, account.ItemBackpack, account.SkillBackpack,
            account.SpEquipBackpack, account.Achievements, account.FleetMain, account.FleetPVP,
        })
        {
            // Comes first because Assert.All passes on an empty list. The next line then checks
            // that each listed object has arrived in the client's store too.
            Assert.NotEmpty(list!);
            Assert.All(list!, id => Assert.NotNull(device.Store.getCoreObject(id)));
        }
    }

    [Fact]
    public async Task Whoever_ends_the_tutorial_has_what_others_begin_with()
    {
        using Device skipping = new Device(_servers.LoginAddress).Enter();
        // A folder of its own, since the servers of this test class already occupy _folder.
        string folder = Path.Combine(_folder, "beginners");
        await using LocalServers servers = LocalServers.Start(
            new ServerSettings { Folder = folder, Design = Rows.Design, FirstTutorialStep = 0 });
        using Device beginner = new Device(servers.LoginAddress).Enter();
        static (int, int, string?) Has(Device device) =>
            (device.Account.SystemUnlocks?.Count ?? 0, device.Account.WingmanBackpack!.Count,
                JsonNode.Parse(device.Account.Prefs)!["S.Unlock0"]?.ToString());

        // Shows that the two accounts differ at first; without this the equality below would prove
        // nothing.
        Assert.NotEqual(Has(skipping), Has(beginner));
        // A preference of the player's own, to see that ending the tutorial adds to the
        // preferences and doesn't replace them.
        beginner.Ask<NetSetPrefs, NetSetPrefsAck>(new(beginner.Header, "kept", "yes"));
        for (int i = 0; i < 2; i++) // repeating it changes nothing
            beginner.Ask<NetSetTutorialSteps, NetSetTutorialStepsAck>(
                new(beginner.Header, ETutorialStepsType.ETutorialStepsType_Steps, ZDefine.GUIDE_FINISHED_STEP, 0));
        // Loads the account again, so that the comparison sees what the server has stored.
        beginner.Load();
        Assert.Equal(Has(skipping), Has(beginner));
        Assert.Contains("kept", beginner.Account.Prefs);

        const int FirstFlight = 10;
        // The first flight is flown once more.
        beginner.Ask<NetSetTutorialSteps, NetSetTutorialStepsAck>(
            new(beginner.Header, ETutorialStepsType.ETutorialStepsType_Steps, FirstFlight, 0));
        // The earlier step was accepted, but it doesn't set the account back.
        Assert.Equal(ZDefine.GUIDE_FINISHED_STEP, beginner.Account.Tutorial_Steps);
    }

    [Fact]
    public async Task The_drink_with_which_a_beginner_meets_a_pilot_counts_once()
    {
        // The sheet in Rows is shared with other tests, so the missions are changed in a copy.
        Design.AllDataSheet design = Rows.Design.Clone();
        // Makes each season mission count drinks. The target of 9 is far from reached, so a drink
        // counted twice would show as 2.
        foreach (Design.SeasonMission mission in design.SeasonMission.Values)
        {
            mission.MissionCondition = Design.MissisonConditionType.Mdrink;
            mission.MissionNumber = 9;
        }

        await using LocalServers servers = LocalServers.Start(
            new ServerSettings { Folder = Path.Combine(_folder, "bar"), Design = design, FirstTutorialStep = 0 });
        using Device beginner = new Device(servers.LoginAddress).Enter();
        for (int i = 0; i < 2; i++)
            beginner.Ask<NetGetTutorialWingman, NetGetTutorialWingmanAck>(new(beginner.Header, design.GameConfigs.TutorialWingman[0]));
        long number = beginner.Ask<NetSeasonInfo, NetSeasonInfoAck>(new(beginner.Header)).SeasonID;
        var season = (Season)beginner.Store.getCoreObject(new CoreID(Season.Category, number))!;
        Assert.All(season.DG!, mission => Assert.Equal(1, ((MissionEntity)beginner.Store.getCoreObject(mission)!).Value));
    }

    [Fact]
    public async Task Rehearsal_plays_to_its_end_and_leaves_nothing()
    {
        string folder = Path.Combine(_folder, "rehearsal");
        // Log lines may come from several threads, hence a concurrent queue.
        var told = new System.Collections.Concurrent.ConcurrentQueue<string>();
        void Listen(LogLevel level, string line) => told.Enqueue(line);
        // Log.Written is static, so the listener has to be removed again or it would go on
        // collecting lines from other tests.
        Log.Written += Listen;
        await Rehearsal.Start(new ServerSettings { Folder = folder, Design = Rows.Design });
        Log.Written -= Listen;
        Assert.DoesNotContain(told, line => line.Contains("first login")); // how a failure is told
        Assert.False(Directory.Exists(folder));
    }

    [Fact]
    public void Account_belongs_to_one_device_at_a_time()
    {
        using Device first = new Device(_servers.LoginAddress, "first").Enter(),
            second = new Device(_servers.LoginAddress, "second").Enter();
        Assert.Equal(RESULT.SUCCEED,
            first.Ask<NetBindSocial, NetBindSocialAck>(new(first.Header, first.Code, first.Uid, "somebody", 0)).Result.ResponseCode);

        // A second device signs in with the same social id while the first one plays.
        NetLoginAck busy = second.Login("somebody");
        // The account is found but in use, so the answer refuses the login and gives a limited
        // time to wait.
        Assert.Equal(RESULT.ERROR_DUPLICATE_LOGIN, busy.Result.ResponseCode);
        Assert.InRange(busy.TTL, 1, 60);

        // Another connection of the first one is no stranger: it takes over.
        using var again = new Device(_servers.LoginAddress, "first") { Code = first.Code };
        // The code is the first device's own, which is what tells this login apart from the second
        // device's.
        Assert.Equal(RESULT.SUCCEED, again.Login().Result.ResponseCode);
        // The connection taken over is closed, so asking on it fails with an exception and not
        // with a result code.
        Assert.ThrowsAny<IOException>(() => first.Ask<NetCommissionUpgrade, NetCommissionUpgradeAck>(new(first.Header)));

        again.Dispose();
        // The server may take a while to free the account after the connection ends, so the login
        // is repeated until it succeeds, for two minutes at most.
        Assert.True(SpinWait.SpinUntil(() => second.Login("somebody").Result.ResponseCode == RESULT.SUCCEED, TimeSpan.FromMinutes(2)));
        Assert.Equal(first.AccountID, second.AccountID);
    }

    [Fact]
    public async Task Nobody_gets_an_account_by_naming_its_owner()
    {
        using Device owner = new Device(_servers.LoginAddress, "owner").Enter();
        NetBindSocial Bind(Device device, string name) => new(device.Header, device.Code, device.Uid, name, 1);
        Assert.Equal(RESULT.SUCCEED, owner.Ask<NetBindSocial, NetBindSocialAck>(Bind(owner, "somebody")).Result.ResponseCode);
        Assert.Equal(RESULT.ERROR_UNAUTHORIZED,
            owner.Ask<NetBindSocial, NetBindSocialAck>(Bind(owner, "somebody else")).Result.ResponseCode);
        owner.Dispose();
        // The old servers must let go of the folder before new ones can start on it with the same
        // accounts.
        await _servers.DisposeAsync();

        _servers = LocalServers.Start(_folder, Rows.Design); // servers that accept no social ids
        using var thief = new Device(_servers.LoginAddress, "thief");
        // A social id that isn't proven doesn't stop the login; the thief simply gets an account
        // of its own.
        Assert.Equal(RESULT.SUCCEED, thief.Login("somebody").Result.ResponseCode);
        Assert.NotEqual(owner.AccountID, thief.AccountID);
        Assert.Equal(RESULT.ERROR_UNAUTHORIZED, thief.Ask<NetBindSocial, NetBindSocialAck>(Bind(thief, "somebody")).Result.ResponseCode);
        // The new servers listen elsewhere. With its own code the owner still reaches the old
        // account, and the binding has survived the restart.
        owner.Address = _servers.LoginAddress;
        Assert.Equal("somebody", owner.Enter().Account.SocialID);
    }

    [Fact]
    public void Profile_can_be_seen_by_others()
    {
        using Device shown = new Device(_servers.LoginAddress, "shown").Enter(), other = new Device(_servers.LoginAddress, "other").Enter();
        NetGetPlayerViewAck ack = other.Ask<NetGetPlayerView, NetGetPlayerViewAck>(new(other.Header, shown.AccountID));
        var view = (PlayerView)other.Store.getCoreObject(ack.PlayerViewID)!;
        // The 3 stands for the different kinds of aircraft that a new account has.
        Assert.Equal((shown.Account.PlayerName, shown.Account.ShowID, 3), (view.PlayerName, view.ShowID, view.CareerAirplaneKind));
        Assert.All(view.Achievements!, id => Assert.NotNull(other.Store.getCoreObject(id)));
        Assert.Empty(view.Achievements!.Intersect(other.Account.Achievements!)); // the profile's objects must not replace the client's own
        Assert.Equal(RESULT.ERROR_ACCOUNT_NOT_EXIST,
            other.Ask<NetGetPlayerView, NetGetPlayerViewAck>(new(other.Header, 999)).Result.ResponseCode);
    }

    /// <summary>
    /// The servers started for this test already use the folder, so a second start on it has to
    /// fail.
    /// </summary>
    [Fact]
    public void Two_programs_never_share_a_file() => Assert.Throws<IOException>(() => LocalServers.Start(_folder, Rows.Design));

    [Fact]
    public async Task Servers_that_cannot_all_start_leave_nothing_behind()
    {
        var settings = new ServerSettings
        {
            Folder = Path.Combine(_folder, "again"), Design = Rows.Design, Assets = _folder, Address = OwnAddress.Next(),
        };
        // This first start only serves to find a port that is free. It is then fixed in the
        // settings, so the later starts compete for the same one.
        await using (LocalServers free = LocalServers.Start(settings))
            settings = settings with { LobbyPort = new Uri(free.LobbyAddress).Port };

        // Lobby and content can't both listen on one port, so the start fails with part of the
        // servers possibly already running.
        Assert.Throws<IOException>(() => LocalServers.Start(settings with { Manifest = new(), ContentPort = settings.LobbyPort }));
        await using LocalServers servers = LocalServers.Start(settings); // file and port are free again
        using Device device = new Device(servers.LoginAddress).Enter();
    }

    [Fact]
    public void Account_moves_to_whoever_types_the_code_in_time()
    {
        using var play = new Play();
        using var other = new Device(play.Servers.LoginAddress, "other").Enter();
        RESULT Move(string code) => other.Ask<NetDoAccountTransfer, NetDoAccountTransferAck>(new(other.Header, code)).Result.ResponseCode;

        string late = play.Player.AskForTransfer();
        Assert.Equal(late, play.Player.AskForTransfer()); // a second request returns the running transfer's code
        // 601 seconds are one more than ten minutes, and the code is no longer known.
        play.Clock.Pass(601);
        Assert.Equal(RESULT.ERROR_DATA_NOT_EXIST, Move(late));
        // Codes are accepted however they are typed: abcdefghijkl goes out as "abcd efgh-ijkl ".
        // The dash is inserted first, so the space doesn't shift its position.
        Assert.Equal(RESULT.SUCCEED, Move($"{play.Player.AskForTransfer().ToLowerInvariant().Insert(8, "-").Insert(4, " ")} "));

        // The device that had the account is logged out and gets a new one.
        Assert.Equal((RESULT.SUCCEED, play.Player.AccountID), (other.Login().Result.ResponseCode, other.AccountID));
        Assert.ThrowsAny<IOException>(() => play.Player.Ask<NetCommissionUpgrade, NetCommissionUpgradeAck>(new(play.Header)));
        Assert.Equal(RESULT.ERROR_MEMBER_LOGIN_RCODE_FAIL, play.Player.Login().Result.ResponseCode);
    }

    [Fact]
    public void Nobody_acts_for_somebody_else()
    {
        using Device owner = new Device(_servers.LoginAddress, "owner").Enter(), thief = new Device(_servers.LoginAddress, "thief").Enter();
        // The letter exists and belongs to the owner, so a refusal can't come from a missing one.
        long letter = _servers.Mails.Send(owner.AccountID, "", "", (ZDefine.ITEM_COIN, 1));
        RESULT[] refused =
        [
            thief.Ask<NetGetPlayerInfo, NetGetPlayerInfoAck>(new(thief.Header, owner.AccountID, 0, "")).Result.ResponseCode,
            thief.Ask<NetGetPlayerUpdate, NetGetPlayerUpdateAck>(new(thief.Header, owner.AccountID)).Result.ResponseCode,
            thief.Ask<NetMailCount, NetMailCountAck>(new(thief.Header, owner.AccountID)).Result.ResponseCode,
            thief.Ask<NetMailList, NetMailListAck>(new(thief.Header, owner.AccountID, 0, 9, false)).Result.ResponseCode,
            thief.Ask<NetReceiveMail, NetReceiveMailAck>(new(thief.Header, owner.AccountID, [letter])).Result.ResponseCode,
            thief.Ask<NetBindSocial, NetBindSocialAck>(new(thief.Header, owner.Code, owner.Uid, "x", 0)).Result.ResponseCode,
            thief.Ask<NetApplyAccountTransfer, NetApplyAccountTransferAck>(
                new(thief.Header, Encoding.ASCII.GetBytes("1"), [], [])).Result.ResponseCode,
        ];
        Assert.All(refused, code => Assert.Equal(RESULT.ERROR_UNAUTHORIZED, code));
        // With the thief's own account the request itself is allowed, but the letter isn't among
        // that account's mail.
        Assert.Equal(RESULT.ERROR_DATA_NOT_EXIST,
            thief.Ask<NetReceiveMail, NetReceiveMailAck>(new(thief.Header, thief.AccountID, [letter])).Result.ResponseCode);

        // Codes of other devices and invented ones are refused.
        foreach (string code in new[] { owner.Code, "made up" })
        {
            // A genuine code is no use on another device, because it is checked together with the
            // device that presents it.
            using var stranger = new Device(_servers.LoginAddress, "stranger") { Code = code };
            Assert.Equal(RESULT.ERROR_MEMBER_LOGIN_RCODE_FAIL, stranger.Login().Result.ResponseCode);
        }
    }

    [Fact]
    public void Nobody_fills_the_disk_with_accounts()
    {
        using var play = new Play();
        // Each call is a new device that logs in once from the given address and disconnects, so
        // what adds up is accounts and not open connections.
        void Join(string at)
        {
            using var guest = new Device(play.Servers.LoginAddress) { At = at };
            guest.Login();
        }

        for (int i = 0; i < 100; i++)
            Join("127.0.0.9");
        // The 101st account from one address within a day is turned away. Another address is
        // unaffected, and the next day the first one may join again.
        Assert.Throws<InvalidDataException>(() => Join("127.0.0.9"));
        Join("127.0.0.10");
        play.Clock.PassDays(1);
        Join("127.0.0.9");
    }

    [Fact]
    public async Task Codes_are_nowhere_but_with_their_owners()
    {
        var log = new StringBuilder();
        void Listen(LogLevel level, string text)
        {
            // Lines can arrive from several threads, and StringBuilder doesn't allow that without
            // a lock.
            lock (log)
                log.Append(text);
        }

        // Listens before the device enters, so that the lines about its first login are caught as
        // well.
        Log.Written += Listen;
        using var device = new Device(_servers.LoginAddress, "mine").Enter();
        string code = device.AskForTransfer();
        NetLoginAck waiting = device.Login();
        // While a transfer is pending, a login is answered with its code, so here the code does
        // travel to its owner.
        Assert.Equal((RESULT.ERROR_WAITING_ACCOUNT_TRANSFER, code), (waiting.Result.ResponseCode, waiting.TransferCode));
        // Stopping the servers first releases their files, so what is read below is what stays on
        // the disk.
        await _servers.DisposeAsync();
        Log.Written -= Listen;

        foreach (string file in Directory.EnumerateFiles(_folder))
        {
            // Latin-1 turns each byte into one character, so a code in plain ASCII is found even
            // in the middle of binary data.
            string content = Encoding.Latin1.GetString(File.ReadAllBytes(file));
            Assert.DoesNotContain(device.Code, content);
            Assert.DoesNotContain(code, content);
            // Unix file modes don't exist on Windows, where the call would throw. Elsewhere only
            // the user who runs the servers may read or write the files.
            if (!OperatingSystem.IsWindows())
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        }

        Assert.DoesNotContain(device.Code, log.ToString());
        Assert.DoesNotContain(code, log.ToString());
    }
}
