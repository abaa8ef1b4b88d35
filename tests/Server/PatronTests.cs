using Zentor.Networking;

namespace Zentor.Server.Tests;

public sealed class PatronTests
{
    [Fact]
    public void Gifts_reach_a_client_with_the_next_answer()
    {
        using var play = new Play();
        int aircraft = play.Account.AirplaneBackpack!.Count, coins = play.Account.Coin;
        play.Servers.Patron.Endow(play.Player.AccountID);
        Assert.True(play.Servers.Patron.Give(play.Player.AccountID, ZDefine.ITEM_RDRES_EPIC, 7));
        Assert.False(play.Servers.Patron.Give(play.Player.AccountID, 4711, 1));
        play.Do<NetGetPlayerUpdate, NetGetPlayerUpdateAck>(new(play.Header, play.Player.AccountID));
        Assert.True(play.Account.AirplaneBackpack!.Count > aircraft && play.Account.Coin > coins && play.Account.Level > 1);
        Assert.True(play.Count(ZDefine.ITEM_RDRES_EPIC) > 7);
    }
}
