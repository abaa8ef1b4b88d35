/*
 * Covers three ways in which a player loses touch with an account: the device name has changed,
 * the code is lost, or the account was moved to another device. Recovery.Find judges a code, a
 * device name and an account number together, GamesOf lists the accounts to choose from, and Open
 * hands out a code that signs in again. The tests share one clock between servers and devices, so
 * they can put years between two accounts.
 */
using System.Text;
using Zentor.Networking;

namespace Zentor.Server.Tests;

/// <summary>Finding the saved game of a player whose sign-in is lost.</summary>
public sealed class RecoveryTests : IAsyncLifetime
{
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-test-").FullName;
    private readonly ManualClock _clock = new();
    private LocalServers _servers = null!;

    /// <summary>
    /// xUnit calls this before each test, so _servers is null only until then.
    /// </summary>
    public Task InitializeAsync()
    {
        _servers = LocalServers.Start(new() { Folder = _folder, Design = Rows.Design, Clock = _clock, Built = ManualClock.Built });
        return Task.CompletedTask;
    }

    public async Task DisposeAsync()
    {
        await _servers.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// Without a code the device enters as a new player, even under a name that is already known;
    /// with one it returns to the account of that code.
    /// </summary>
    private Device Enter(string uid, string code = "") => new Device(_servers.LoginAddress, uid) { Code = code }.Enter();

    [Fact]
    public void A_device_that_has_lost_its_name_keeps_its_account()
    {
        using Device before = Enter("before");
        Assert.Equal(Recovery.Standing.Good, _servers.Recovery.Find(before.Code, "now", before.AccountID));
        using Device now = Enter("now", before.Code);
        Assert.Equal(before.AccountID, now.AccountID);
    }

    [Fact]
    public void Whoever_has_lost_the_code_chooses_from_their_own_accounts()
    {
        using Device first = Enter("mine");
        // This leads to 2040, and a signed 32-bit count of seconds turns negative in 2038. The
        // newer account must still come first in the list below.
        _clock.PassDays(5000); // the seconds since 1970 fill 32 bits by then
        using Device second = Enter("mine"), other = Enter("other");
        Assert.Equal(Recovery.Standing.Unknown, _servers.Recovery.Find("lost", "mine", first.AccountID));
        Assert.Equal(new[] { second.AccountID, first.AccountID }, _servers.Recovery.GamesOf("mine").Select(game => game.Account));
        // An unknown device name leads to all accounts, here the three entered above.
        Assert.Equal(3, _servers.Recovery.GamesOf("a name that is lost too").Count);
        first.Dispose();
        using var again = new Device(_servers.LoginAddress, "mine") { Code = _servers.Recovery.Open(first.AccountID, "mine") };
        // The login is repeated because it may be refused for a while after the first device has
        // gone.
        Assert.True(SpinWait.SpinUntil(() => again.Login().Result.ResponseCode == RESULT.SUCCEED, TimeSpan.FromMinutes(1)));
        Assert.Equal(first.AccountID, again.AccountID);
    }

    [Fact]
    public void An_account_that_was_moved_away_is_not_lost()
    {
        using Device from = Enter("from"), to = Enter("to");
        // XOR with four repeating letters undoes itself, so the same function also reads the
        // answer: '1' becomes 'k' under 'Z', and 'k' becomes '1' again. ASCII stays ASCII, which
        // lets the code pass through strings unharmed.
        static byte[] Scramble(string text) => [.. text.Select((letter, i) => (byte)(letter ^ "Zntr"[i % 4]))];
        byte[] code = from.Ask<NetApplyAccountTransfer, NetApplyAccountTransferAck>(
            new(from.Header, Scramble($"{from.AccountID}"), Scramble(from.Code), Scramble("model"))).TransferCode;
        to.Ask<NetDoAccountTransfer, NetDoAccountTransferAck>(new(to.Header,
            Encoding.ASCII.GetString(Scramble(Encoding.ASCII.GetString(code)))));
        Assert.Equal(Recovery.Standing.Moved, _servers.Recovery.Find(from.Code, "from", from.AccountID));
        Assert.DoesNotContain(_servers.Recovery.GamesOf("from"), game => game.Account == from.AccountID);
    }
}
