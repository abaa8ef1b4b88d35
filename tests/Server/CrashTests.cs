/*
 * Checks that requests take effect exactly once, even if they are sent again after a crash or a
 * lost answer. LocalServers makes the accounts and letters and must stop before Reborn runs a
 * server process on the same folder. One device then plays without trouble and its Wealth becomes
 * the measure; the others fulfil the same wishes in parallel while the test kills and restarts the
 * process. Reborn.Ask hides the failures by logging in and repeating until an answer succeeds.
 */
using Zentor.Networking;

namespace Zentor.Server.Tests;

/// <summary>Servers are killed at random moments and connections break before the answer, while players collect rewards.</summary>
public sealed class CrashTests : IDisposable
{
    private const int Players = 20;
    /// <summary>
    /// Letter n brings n coins, 820 in all for 1 to 40, so a lost or doubled letter shows in the
    /// sum.
    /// </summary>
    private const int Letters = 40;
    private const int Renames = 7;
    private const int Trades = 6;
    private const int Flights = 4;
    private const int Kills = 8;
    private const long Chest = 50600003;

    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Nothing_is_lost_doubled_or_half_done()
    {
        Device[] devices = new Device[Players];
        var letters = new Dictionary<Device, long[]>();
        int first;
        await using (LocalServers servers = LocalServers.Start(_folder, Rows.Design))
        {
            for (int i = 0; i < Players; i++)
            {
                Device device = devices[i] = new Device(servers.LoginAddress, $"device {i}") { Counts = i % 2 > 0 }.Enter();
                letters[device] = [.. Enumerable.Range(1, Letters).Select(coins =>
                    servers.Mails.Send(device.AccountID, "", "", (ZDefine.ITEM_COIN, coins), (ZDefine.ITEM_ENERGY_CANISTER, 1)))];
            }

            first = LettersOf(devices[0]) - Letters;
        }

        int canisters = Canisters(devices[0]);
        var killer = new Random(1);
        using var servers2 = new Reborn(_folder);
        // Played without any failure: all other players must reach the same result.
        Collect(devices[0], letters[devices[0]], servers2, isCalm: true);
        (int, int, int, int, int) expected = Wealth(devices[0]);
        // Use threads of their own: these tasks mostly wait, and other tests' servers need the pool's threads.
        Task playing = Task.WhenAll(devices[1..]
            .Select(device => Task.Factory.StartNew(() => Collect(device, letters[device], servers2), TaskCreationOptions.LongRunning)));
        for (int i = 0; i < Kills && !playing.IsCompleted; i++)
        {
            await Task.Delay(killer.Next(20, 400));
            servers2.KillAndRestart();
        }

        await playing;
        foreach (Device device in devices)
        {
            Assert.Equal(expected, Wealth(device)); // from the answers alone, though many of them were lost
            // The device may still hold an address from before the last restart. It enters again,
            // so that this round compares what the server has kept.
            device.Address = servers2.Login;
            device.Enter();
            Assert.Equal(expected, Wealth(device));
            Assert.Equal((canisters + Letters, 1, 1),
                (Canisters(device), device.Account.LoginRewardCount, device.Account.LoginRewardCount_newbie));
            Assert.Equal($"{device.Uid} {Renames}", device.Account.PlayerName);
            Assert.Equal([Chest], device.Account.TutorialChestIDs!.Select(id => id.ID));
            Assert.Equal(first, LettersOf(device)); // only the account's first letters are left
            device.Dispose();
        }
    }

    private static void Collect(Device device, long[] letters, Reborn servers, bool isCalm = false)
    {
        // Shared by all players, which works because the calm device has finished before the
        // others start.
        servers.IsCalm = isCalm;
        // Each is sent until it is answered, as a player's client does it.
        List<Action> wishes =
        [
            .. letters.Select(letter => (Action)(() =>
            {
                // The request is built anew for each attempt, so it reads device.Header after any
                // new login.
                NetReceiveMailAck ack = servers.Ask<NetReceiveMail, NetReceiveMailAck>(device,
                    () => new(device.Header, device.AccountID, [letter]));
                Assert.Equal(2, ack.RecvMailContentList.Single().MailAttachmentsArray.Length);
            })),
            .. new[] { true, false }.Select(track =>
                (Action)(() => servers.Ask<NetGetLoginReward, NetGetLoginRewardAck>(device, () => new(device.Header, track)))),
            () => Assert.Equal(2,
                servers.Ask<NetTutorialChest, NetTutorialChestAck>(device, () => new(device.Header, Chest)).Reward.Length),
        ];
        // Grows only after the answer, so a repeated request carries the same name. All renaming
        // wishes share it, so the names run from 1 to 7 however the wishes are shuffled.
        int renamed = 0;
        wishes.AddRange(Enumerable.Repeat(() =>
        {
            servers.Ask<NetPlayerChangeName, NetPlayerChangeNameAck>(device, () => new(device.Header, $"{device.Uid} {renamed + 1}"));
            renamed++;
        }, Renames));
        // Advanced once per wish and outside Ask, so repeats of one purchase stay equal while the
        // next one differs. Six trades make three of each item.
        int traded = 0;
        wishes.AddRange(Enumerable.Repeat(() =>
        {
            // Alternate: two equal purchases within two seconds would count as one repeated request.
            (long shop, long item) = traded++ % 2 == 0 ? (37000001, 38000102) : (37000000, 38000002);
            servers.Ask<NetBuyShopItem, NetBuyShopItemAck>(device, () => new(device.Header, shop, item, 1));
        }, Trades));
        wishes.AddRange(Enumerable.Repeat(() =>
        {
            // Both requests belong to one wish, so the shuffle can't put a result before its
            // start.
            servers.Ask<NetStageEnter, NetStageEnterAck>(device, () => new(device.Header, 20000101, 0, 0));
            servers.Ask<NetStageResult, NetStageResultAck>(device, () => new(device.Header, 20000101, 0, 0, 1000, 0, 0, 0, 30, 500));
        }, Flights));
        long aircraft = device.Account.AirplaneBackpack![0].ID;
        wishes.AddRange(Enumerable.Range(0, 3)
            .Select(part => (Action)(() => servers.Ask<NetAirplaneEquipUpgrade, NetAirplaneEquipUpgradeAck>(device,
                () => new(device.Header, aircraft, (EAirplaneEquipmentType)part, EEquipUpMode.Pay)))));
        Action[] order = [.. wishes];
        // String hashes are seeded per process in .NET, so the order differs between devices and
        // from run to run.
        new Random(device.Uid.GetHashCode(StringComparison.Ordinal)).Shuffle(order);
        foreach (Action wish in order)
            wish();
    }

    /// <summary>
    /// Read from the device's own store without asking the server. Tuples compare by value, so one
    /// Assert.Equal covers all five numbers; the three equipment levels count as their sum.
    /// </summary>
    private static (int, int, int, int, int) Wealth(Device device)
    {
        var aircraft = (AirplaneEntity)device.Store.getCoreObject(device.Account.AirplaneBackpack![0])!;
        return (device.Account.Coin, device.Account.Stone, device.Account.Exp,
            device.Account.Reputation, aircraft.EngineLv + aircraft.ArmorLv + aircraft.FireControlLv);
    }

    private static int LettersOf(Device device) =>
        device.Ask<NetMailCount, NetMailCountAck>(new(device.Header, device.AccountID)).TotalCount;

    private static int Canisters(Device device) =>
        device.Account.ItemBackpack!.Select(id => (ItemEntity)device.Store.getCoreObject(id)!)
            .Single(item => item.Template == ZDefine.ITEM_ENERGY_CANISTER).Count;

    /// <summary>Servers that are killed and restarted on the same folder.</summary>
    private sealed class Reborn(string folder) : IDisposable
    {
        /// <summary>
        /// Null while no server runs. Volatile, because the test swaps it while the players'
        /// threads read it.
        /// </summary>
        private volatile ServerProcess? _process = Start(folder);

        /// <exception cref="IOException">No servers are running at the moment.</exception>
        public string Login => _process?.Login ?? throw new IOException();

        /// <summary>Whether connections stay whole.</summary>
        public bool IsCalm { get; set; }

        public void KillAndRestart()
        {
            // Clears _process first, so until the new one is there Login throws and the players
            // try again.
            Dispose();
            _process = Start(folder);
        }

        public TAck Ask<TRequest, TAck>(Device device, Func<TRequest> request) where TAck : IZentorNetworkResult
        {
            for (int attempt = 0; ; attempt++)
            {
                try
                {
                    // After a restart or any failure the addresses differ, so the device logs in
                    // before it sends again.
                    if (device.Address != Login)
                    {
                        device.Address = Login;
                        Assert.Equal(RESULT.SUCCEED, device.Login().Result.ResponseCode);
                    }

                    // About one call in four loses its first answer. The server may have carried
                    // the request out all the same, so the repeat must not count twice.
                    if (!IsCalm && attempt == 0 && Random.Shared.Next(4) == 0)
                    {
                        device.SendAndLeave(request()); // a connection that breaks before the answer
                        throw new IOException();
                    }

                    TAck ack = device.Ask<TRequest, TAck>(request());
                    Assert.Equal(RESULT.SUCCEED, ack.Result.ResponseCode);
                    return ack;
                }
                catch (Exception error) when (error is IOException or System.Net.Sockets.SocketException && attempt < 10_000)
                {
                    // Differs from a running server's address, so the next attempt starts with a
                    // login. The filter above lets failed assertions through and gives up after
                    // 10,000 repeats, which at 10 ms each take at least 100 seconds.
                    device.Address = "";
                    Thread.Sleep(attempt == 0 ? Random.Shared.Next(5) : 10);
                }
            }
        }

        /// <summary>
        /// The exchange hands the process to one caller only, so a second Dispose does nothing.
        /// </summary>
        public void Dispose() => Interlocked.Exchange(ref _process, null)?.Dispose();

        // Use a new address each time: clients of older servers would otherwise reach these.
        private static ServerProcess Start(string folder) => new(folder, "--listen", $"{OwnAddress.Next()}");
    }
}
