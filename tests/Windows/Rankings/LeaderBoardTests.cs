using Zentor.Game.Client;
using Zentor.Networking;
using SyncedLeaderBoardInfo = Zentor.Game.Windows.UIActivityDetailWindow_SimpleLeaderBoard.SyncedLeaderBoardInfo;

namespace Zentor.Windows.Tests.Rankings;

public sealed class LeaderBoardTests : IDisposable
{
    private const long Day = 46000002, Week = 46000003;

    private readonly HeadlessGame _game = new();

    public LeaderBoardTests() => _game.SignIn();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(2, 50, "2 - 3")]
    [InlineData(50, 50, "11 - 300")]
    [InlineData(0, -1, null)] // no place yet: nobody's share is the player's
    [InlineData(99, 50, null)] // a place that the board doesn't have
    public void Only_a_place_on_the_board_has_a_share(int rank, int score, string? share)
    {
        var own = new SLeaderboardInfo(ZClient.Account!.ID.ID, rank, 50500001, "Skylark", 0, "", score, 1, false, "", "");
        var answers = new Dictionary<long, SyncedLeaderBoardInfo> { [Day] = new(0, new NetLeaderboardGetAck { self_LB_Info = own, totalPlayerCount = 50 }) };
        UILeaderBoardRewardWindow window = _game.Open<UILeaderBoardRewardWindow>(window => window.Init([Day, Week], answers));
        _game.Wait(0.5);
        UIStageReward mine = window.Object.AllBelow<UIStageReward>(includeInactive: true)[0];
        Assert.Equal(share != null, mine.Object.ActiveSelf);
        if (share != null)
            Assert.Equal(share, mine.Object.GetBelow<UIText>()!.Text);
        _game.TapText("Weekly"); // without an answer: all shares, none of them lit
        _game.Wait(0.5);
        Assert.False(mine.Object.ActiveSelf);
        Assert.Empty(_game.Errors);
    }
}
