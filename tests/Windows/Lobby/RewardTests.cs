/*
 * Checks the windows that tell a player about rewards, and the tasks that wait for them. Each test
 * gets a signed-in headless game from the constructor. Claims are run through the lobby's
 * ShowAsOne, which gathers several rewards into one window; the tests let such a run fail halfway
 * or be paid far too often. The others look at the login calendar after a claim, and at waiting
 * tasks whose lobby is destroyed.
 */
using Zentor.Game.Client;
using Zentor.Networking;
using Zentor.Workbench.Driving;

namespace Zentor.Windows.Tests.Lobby;

public sealed class RewardTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public RewardTests() => _game.SignIn();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void What_was_claimed_is_told_by_name_even_if_a_later_claim_fails()
    {
        ZLobbyModule lobby = ZLobbyModule.Instance!;
        CoreID coins = new("Item", ZDefine.ITEM_COIN), lens = new("Item", 50990012);
        _game.Start(() => lobby.ShowAsOne(async () =>
        {
            await lobby.ShowCampaignRewardWindow([new RewardItem(new CoreID(ZDefine.CORE_OBJECT_CATEGORY_AIRPLANE, 210100), 1)],
                "Reputation", "", "Reputation, place 1");
            await lobby.ShowCampaignRewardWindow(
                [new RewardItem(coins, 1500), new RewardItem(coins, 500), new RewardItem(lens, 3)], "Star Chest", "");
            // Thrown after two claims have been handed over: both must still be shown, and the
            // failure must be reported once.
            throw new InvalidDataException("the third board has no row");
        }));
        _game.Run(() => Wait.Until(() => _game.Windows.IsWindowOpened(ZDefine.WINDOW_CAMPAIGN_REWARD)));
        // The fourth argument replaces the title where it is given. Equal items are added up, 1500
        // + 500 = 2,000 coins, and a single aircraft is named without a number.
        Assert.True(_game.Shows("Reputation, place 1: Needletail\nStar Chest: 2,000 Coins, Lamp Lens x3"));
        Assert.Single(_game.Errors);
    }

    [Fact]
    public void A_server_that_pays_without_end_does_not_fill_the_memory()
    {
        var yes = new NetResult(RESULT.SUCCEED, 0, "", ZClient.Instance!.ServerTime);
        long row = ZentorDocument.Instance!.LeaderboardReward.Keys.First();
        int things = 0;
        // Stands between client and lobby server and swaps the bodies of two answers; all others
        // pass unchanged.
        using var line = new FaultyLine(_game.Servers.LobbyAddress)
        {
            Answer = (id, body) => (NetEventID)id switch
            {
                NetEventID.EVTID_LEADERBOARD_GETREWARDLIST_ACK =>
                    Bytes(new NetLeaderboardGetRewardListAck(yes, new sACC_LB_REWARD_INFO[200])),
                NetEventID.EVTID_LEADERBOARD_GETREWARD_ACK => Bytes(new NetLeaderboardGetRewardAck(yes, 1, 1, row,
                    [.. Enumerable.Range(0, 50).Select(_ => new RewardItem(new CoreID("Item", ++things), 1))], default)),
                _ => body,
            },
        };
        // The address has to be announced before the client reconnects, or the new connection
        // would not run through the line.
        _game.Servers.AnnouncedLobby = line.Address;
        _game.Run(ZClient.Instance.Reconnect);
        _game.Start(() => ZLobbyModule.Instance!.ShowAsOne(ZLobbyModule.Instance.ShowLeaderBoardReward));
        _game.Run(() => Wait.Until(() => _game.Windows.IsWindowOpened(ZDefine.WINDOW_CAMPAIGN_REWARD)));
        // At 50 items a claim, 1000 allows 20 answered claims, while the first list alone would
        // pay 200 * 50 = 10,000 items.
        Assert.InRange(things, 50, 1000);
        Assert.InRange(_game.Windows.TopWindow!.Object.AllBelow<UIRewardItem>().Count, 50, 500);
        Assert.InRange(_game.Windows.TopWindow.Object.AllBelow<UIText>().Max(text => text.Text.Length), 1000, 20_000);

        static byte[] Bytes<T>(T ack) => WireCodec<T>.Marshaller.AsStream(ack).ToArray();
    }

    [Fact]
    public void The_calendar_goes_on_showing_what_was_taken_today()
    {
        UIDailyWindow calendar = _game.Open<UIDailyWindow>(window => window.Show(isNewbieLoginReward: true, bJustDisplay: false));
        string Today() => _game.Find("amount").Get<UIText>()!.Text;
        // Read before the claim, as the claim could move the calendar on to the next reward.
        string offered = Today();
        _game.Run(() => ZClient.Instance!.GetLoginReward(true));
        _game.Do(() => calendar.Show(isNewbieLoginReward: true, bJustDisplay: true));
        Assert.Equal(offered, Today());
    }

    /// <summary>Otherwise what is locked meanwhile would stay so after a restart: the way to the next flight, the shop, Escape.</summary>
    [Fact]
    public void Nobody_waits_for_a_window_that_went_with_its_lobby()
    {
        Task calendar = _game.Open<UIDailyWindow>(window => window.Show(isNewbieLoginReward: true, bJustDisplay: false)).WaitFinish();
        Task aircraft = _game.Start(() => UIAircraftAcquiredWindow.Show(window => window.Assign(210100, 2, IsNewAircraftAcquired: false)));
        _game.Run(() => Wait.Until(() => _game.Windows.IsWindowOpened(ZDefine.WINDOW_AIRCRAFT_ACQUIRED)));
        // Both must still be waiting here, otherwise their end after the lobby is destroyed would
        // prove nothing.
        Assert.False(calendar.IsCompleted || aircraft.IsCompleted);
        _game.Do(ZLobbyModule.Instance!.Object.DestroyNow);
        Assert.True(calendar.IsCompleted && aircraft.IsCompleted);
    }
}
