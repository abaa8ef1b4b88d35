/*
 * Checks how gifts made on the server through Patron reach a player who is connected. Nothing is
 * pushed: a gift waits until the client asks for something, and the answer brings the changes
 * along, over several answers if there are many. The rule behind the last two tests is that a
 * backpack must not name an aircraft whose own data has not arrived; in the client's store its
 * Template would still be 0.
 */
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
        // No item has this number, so the gift is refused and nothing is sent.
        Assert.False(play.Servers.Patron.Give(play.Player.AccountID, 4711, 1));
        play.Do<NetGetPlayerUpdate, NetGetPlayerUpdateAck>(new(play.Header, play.Player.AccountID));
        Assert.True(play.Account.AirplaneBackpack!.Count > aircraft && play.Account.Coin > coins && play.Account.Level > 1);
        Assert.True(play.Count(ZDefine.ITEM_RDRES_EPIC) > 7);
    }

    [Fact]
    public void What_takes_several_answers_is_never_named_before_it_is_there()
    {
        const int Each = 150; // makes both short lists, sent as one field, and long ones, sent with their whole object
        using var play = new Play();
        long[] designs = [.. play.Design.Airplanes.Keys.Take(6)];
        int before = play.Account.AirplaneBackpack!.Count;
        foreach (long design in designs)
            play.Servers.Patron.Give(play.Player.AccountID, design, Each);
        // Six designs of 150 make 900 aircraft. Each request fetches a further part until the
        // server has nothing left to tell; the bound of 20 keeps a server that never finishes from
        // looping here for ever.
        for (int answers = 1; !play.Servers.Patron.HasHeardAll(play.Player.AccountID); answers++)
        {
            play.Do<NetGetPlayerUpdate, NetGetPlayerUpdateAck>(new(play.Header, play.Player.AccountID));
            Assert.DoesNotContain(play.All<AirplaneEntity>(play.Account.AirplaneBackpack), aircraft => aircraft.Template == 0);
            Assert.True(answers < 20);
        }

        Assert.Equal(before + designs.Length * Each, play.Account.AirplaneBackpack!.Count);
    }

    [Fact]
    public async Task What_is_given_while_an_answer_is_written_waits_for_the_next_one()
    {
        using var play = new Play();
        long design = play.Design.Airplanes.Keys.First();
        for (int round = 0; round < 100; round++)
        {
            // Gives from another thread while this one keeps loading, so that gifts fall into the
            // middle of an answer. The chance is small in a single round, hence the 100.
            Task giving = Task.Run(() =>
            {
                for (int i = 0; i < 10; i++)
                    play.Servers.Patron.Give(play.Player.AccountID, design, 1);
            });
            while (!giving.IsCompleted)
            {
                Assert.Equal(RESULT.SUCCEED, play.Player.Load());
                Assert.DoesNotContain(play.All<AirplaneEntity>(play.Account.AirplaneBackpack), aircraft => aircraft.Template == 0);
            }

            // Already completed, but awaiting it brings out an exception from the other thread.
            await giving;
        }
    }
}
