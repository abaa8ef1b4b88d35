/*
 * Plays against real servers whose state lies in a folder of its own, and moves a manual clock to
 * decide how old an answer is. Send leaves a request without waiting for its answer, which stands
 * for an answer that was lost, while Ask and Buy wait for it. After Send, the tests watch the
 * server's own state until the request has taken effect, and only then connect again. Stones reads
 * the server's count, so it can be compared with what the device believes.
 */
using Microsoft.Data.Sqlite;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Tests;

/// <summary>Lost answers and failed changes: each request takes effect once, and the player sees the true result.</summary>
public sealed class AnswerTests : IDisposable
{
    private const long Shop = 37000001, Offer = 38000102;

    /// <summary>
    /// The folder outlives the servers of one test, so a second Start goes on with the same
    /// players. Dispose deletes it after the servers have been closed at the end of the test.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;
    private readonly ManualClock _clock = new();

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData(true, false, 40_000, 1)] // the answer never came, however long the line stood
    [InlineData(true, true, 0, 2)] // it came: the player means it once more
    [InlineData(true, true, 30, 2)]
    [InlineData(false, false, 0, 1)] // the client doesn't say what arrived: it is guessed from the time
    [InlineData(false, true, 30, 2)]
    public async Task Purchase_is_repeated_only_for_whoever_means_it(bool counts, bool isHeard, int secondsLater, int bought)
    {
        await using LocalServers servers = Start();
        using Device device = new Device(servers.LoginAddress) { Counts = counts }.Enter();
        int stones = device.Account.Stone;
        if (isHeard)
            Buy(device);
        else
            device.Send(Purchase(device));
        // Send doesn't wait, so the test does, until the server has charged for the purchase. Only
        // then is the price known and the answer surely one that exists.
        Assert.True(SpinWait.SpinUntil(() => Stones(servers, device) < stones, TimeSpan.FromMinutes(1)));
        int price = stones - Stones(servers, device);
        _clock.Pass(secondsLater);
        device.Leave();
        device.Login();
        // This is the purchase in doubt. With 100 stones and a price of 10, the server has 90 now.
        // It must stay at 90 if the lost answer is only repeated, and go to 80 if the player means
        // a second purchase.
        Buy(device);
        Assert.Equal(stones - bought * price, Stones(servers, device));
        Buy(device); // over the same connection it is always a new purchase
        Assert.Equal(stones - (bought + 1) * price, Stones(servers, device));
        Assert.Equal(stones - (bought + 1) * price, device.Account.Stone);
    }

    [Fact]
    public async Task Who_takes_off_hours_after_an_answer_was_lost_flies_for_a_result()
    {
        const long Stage = 20000101;
        await using LocalServers servers = Start();
        using Device one = new Device(servers.LoginAddress).Enter(), other = new Device(servers.LoginAddress) { Code = one.Code };
        one.Send(new NetStageEnter(one.Header, Stage, 0, 0));
        Assert.True(SpinWait.SpinUntil(() => servers.Patron.Look(one.AccountID, player => player.Account.EnteringStage.Length > 0),
            TimeSpan.FromMinutes(1)));
        // The other device starts and ends the same flight. When the first one repeats its start
        // hours later, the old answer alone isn't enough: a flight must be under way again, or its
        // result would be refused.
        Assert.Equal(RESULT.SUCCEED, Fly(other.Enter()));
        _clock.Pass(40_000);
        one.Login();
        Assert.Equal(RESULT.SUCCEED, Fly(one));

        static RESULT Fly(Device device)
        {
            Assert.Equal(RESULT.SUCCEED, device.Ask<NetStageEnter, NetStageEnterAck>(new(device.Header, Stage, 0, 0)).Result.ResponseCode);
            return device.Ask<NetStageResult, NetStageResultAck>(new(device.Header, Stage, 0, 0, 100, 0, 0, 0, 10, 100))
                .Result.ResponseCode;
        }
    }

    /// <summary>Two programs with the same account push each other out again and again, each with several running requests.</summary>
    [Fact]
    public async Task Nobody_pays_twice_because_of_what_else_was_changed_meanwhile()
    {
        await using LocalServers servers = Start();
        using Device one = new Device(servers.LoginAddress).Enter(), other = new Device(servers.LoginAddress) { Code = one.Code };
        int stones = one.Account.Stone;
        one.Send(Purchase(one));
        one.Send(Purchase(one));
        // The setting is sent last, so once it shows on the server, both purchases before it have
        // been charged.
        one.Send(new NetSetPrefs(one.Header, "key", "value"));
        Assert.True(SpinWait.SpinUntil(() => servers.Patron.Look(one.AccountID, player => player.Account.Prefs.Contains("value")),
            TimeSpan.FromMinutes(1)));
        // This is the price of two purchases, so half of it is the price of one.
        int paid = stones - Stones(servers, one);
        _clock.Pass(40_000);
        other.Enter();
        Buy(other);
        one.Login();
        Buy(one);
        Buy(one);
        // The other device pays for one purchase. The two from the first device repeat its lost
        // ones and cost nothing. At a price of 10 that makes 20 + 10 = 30, not 50.
        Assert.Equal(stones - paid - paid / 2, Stones(servers, one));
    }

    /// <summary>Each change looks through all that is kept for its account, and everybody waits for it.</summary>
    [Fact]
    public async Task Program_with_another_number_each_time_leaves_no_heap_of_answers()
    {
        // The address is filled in by Play, as the servers start twice. One device for both runs
        // keeps the account the same.
        using var device = new Device("");
        await using (LocalServers servers = Start())
            Play(servers);
        using (var file = new StateFile(_folder))
        {
            // The 30,000 answers have different clients and connections and the present time, so
            // age is no reason to drop them. The next purchase must still cut them down to 2000 or
            // fewer, while its own answer stays.
            file.Execute("""
                WITH RECURSIVE Numbers(N) AS (SELECT 1 UNION ALL SELECT N + 1 FROM Numbers WHERE N < 30000)
                INSERT INTO Replies(Account, Client, Connection, Number, Time, Request, Ack) SELECT $0, N, N, 1, $1, x'', x'' FROM Numbers
                """, device.AccountID, _clock.GetUtcNow().ToUnixTimeSeconds());
        }

        await using (LocalServers servers = Start())
            Play(servers);
        using (var file = new StateFile(_folder))
            Assert.InRange((long)file.Value("SELECT COUNT(*) FROM Replies")!, 1, 2000);

        void Play(LocalServers servers)
        {
            device.Address = servers.LoginAddress;
            Buy(device.Enter());
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public async Task Game_that_was_left_open_learns_all_that_another_computer_has_changed(bool counts)
    {
        await using LocalServers servers = Start();
        using Device one = new Device(servers.LoginAddress) { Counts = counts }.Enter();
        servers.Patron.Give(one.AccountID, Rows.Design.Airplanes.Keys.First(), 400); // more than one answer can bring
        Assert.Equal(RESULT.SUCCEED, one.Load());
        using Device other = new Device(servers.LoginAddress) { Code = one.Code, Counts = counts }.Enter();
        // The gifts come while the first device is logged out of the account. The 40 settings
        // after them put many later changes between the gifts and its return.
        foreach (long gift in new[] { Rows.Design.Airplanes.Keys.First(), Rows.Design.Wingmen.Keys.Last() })
            servers.Patron.Give(one.AccountID, gift, 1);
        for (int i = 0; i < 40; i++)
            other.Ask<NetSetPrefs, NetSetPrefsAck>(new(other.Header, "key", $"{i}"));
        one.Login();
        // Collects what the account's lists name but the store doesn't hold at the moment of the
        // event. It stays empty only if new objects arrive before the lists that name them.
        var gaps = new List<CoreID>();
        // Looks at once, as windows do.
        one.Account.FieldChanged += (_, _, _) => gaps.AddRange(Mine(one.Account).Where(mine => one.Store.findCoreObject(mine) is null));
        Buy(one);
        Assert.Empty(gaps);
        Assert.Equal(servers.Patron.Look(one.AccountID, player => Mine(player.Account).Length), Mine(one.Account).Length);

        static CoreID[] Mine(Account account) => [.. account.AirplaneBackpack!, .. account.WingmanBackpack!];
    }

    [Fact]
    public async Task What_could_not_be_written_is_never_shown()
    {
        // Starting and stopping once creates the tables that the triggers below need.
        await using (Start())
        {
        }

        // The disk is full for a minute.
        long full = _clock.GetUtcNow().ToUnixTimeSeconds() + 60;
        // Without pooling, the file is really closed at the end of the block and not held while
        // the server uses it.
        using (var file = new SqliteConnection($"Data Source={Path.Combine(_folder, "players.db")};Pooling=False"))
        {
            file.Open();
            using SqliteCommand command = file.CreateCommand();
            foreach ((string table, string time) in new[] { ("Replies", "Time"), ("Mails", "Sent") })
            {
                // The minute begins 60 seconds from now. The first Pass(60) below leads to its
                // first second, and the second one to just after its end.
                command.CommandText = $"CREATE TRIGGER {table}Full AFTER INSERT ON {table} WHEN NEW.{time} BETWEEN {full} AND {full + 59} BEGIN SELECT RAISE(ABORT, 'full'); END";
                command.ExecuteNonQuery();
            }

            // This one doesn't look at the time but at the content, so that writing the player's
            // objects can fail as well as writing the answer.
            command.CommandText = "CREATE TRIGGER ObjectsFull AFTER INSERT ON Objects WHEN instr(NEW.Data, CAST('too much' AS BLOB)) BEGIN SELECT RAISE(ABORT, 'full'); END";
            command.ExecuteNonQuery();
        }

        await using LocalServers servers = Start();
        using Device device = new Device(servers.LoginAddress).Enter();
        (int stones, int things, string prefs) = Seen();
        servers.Patron.Give(device.AccountID, ZDefine.ITEM_COIN, 5); // waits for the next answer
        _clock.Pass(60);
        Assert.Equal(RESULT.ERROR_INTERNAL_SERVER, device.Ask<NetBuyShopItem, NetBuyShopItemAck>(Purchase(device)).Result.ResponseCode);
        Assert.Equal(RESULT.ERROR_INTERNAL_SERVER,
            device.Ask<NetSetPrefs, NetSetPrefsAck>(new(device.Header, "key", "value")).Result.ResponseCode);
        Assert.Equal(RESULT.ERROR_INTERNAL_SERVER,
            device.Ask<NetSetPrefs, NetSetPrefsAck>(new(device.Header, "key", "too much")).Result.ResponseCode);
        Assert.ThrowsAny<SqliteException>(() => servers.Mails.Send(device.AccountID, "", ""));
        _clock.Pass(60);
        // The gift was made before the failures, but hasn't been shown yet. It must arrive with
        // the first answer that can be written, and not be lost with those that couldn't.
        int coins = device.Account.Coin;
        device.Ask<NetGetPlayerUpdate, NetGetPlayerUpdateAck>(new(device.Header, device.AccountID));
        // The device shows what it had before the three refused requests, after an update from the
        // server, too. So neither side has kept any of them.
        Assert.Equal((stones, things, prefs), Seen());
        Assert.Equal(coins + 5, device.Account.Coin);
        Buy(device);
        Assert.True(device.Account.Stone < stones);

        (int, int, string) Seen() => (device.Account.Stone, device.Account.ItemBackpack!.Count, device.Account.Prefs);
    }

    private LocalServers Start() =>
        LocalServers.Start(new ServerSettings { Folder = _folder, Design = Rows.Design, Clock = _clock, Built = ManualClock.Built });

    private static int Stones(LocalServers servers, Device device) => servers.Patron.Look(device.AccountID, player => player.Account.Stone);

    private static NetBuyShopItem Purchase(Device device) => new(device.Header, Shop, Offer, 1);

    private static void Buy(Device device) =>
        Assert.Equal(RESULT.SUCCEED, device.Ask<NetBuyShopItem, NetBuyShopItemAck>(Purchase(device)).Result.ResponseCode);
}
