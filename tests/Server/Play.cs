using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Tests;

/// <summary>One player on servers of his own, with a clock that stands still and the same luck each time.</summary>
internal sealed class Play : IDisposable
{
    /// <param name="change">Adds rows to the game's own design data.</param>
    public Play(Action<AllDataSheet>? change = null)
    {
        Design = Rows.Design.Clone();
        change?.Invoke(Design);
        Servers = LocalServers.Start(
            new ServerSettings { Folder = StateFile.InMemory, Design = Design, Clock = Clock, Built = ManualClock.Built, Seed = 1 });
        Player = new Device(Servers.LoginAddress).Enter();
    }

    public AllDataSheet Design { get; }

    public ManualClock Clock { get; } = new();

    public LocalServers Servers { get; }

    public Device Player { get; }

    public Account Account => Player.Account;

    public NetHeader Header => Player.Header;

    /// <summary>Sends a request that must succeed.</summary>
    public TAck Do<TRequest, TAck>(TRequest request) where TAck : IZentorNetworkResult
    {
        TAck ack = Player.Ask<TRequest, TAck>(request);
        Assert.Equal(RESULT.SUCCEED, ack.Result.ResponseCode);
        return ack;
    }

    /// <summary>Sends a request that must be refused, and sees that it left no trace.</summary>
    public RESULT Fail<TRequest, TAck>(TRequest request) where TAck : IZentorNetworkResult
    {
        (int, int, int) before = (Account.Coin, Account.Stone, Account.ActionPoint);
        RESULT code = Player.Ask<TRequest, TAck>(request).Result.ResponseCode;
        Assert.NotEqual(RESULT.SUCCEED, code);
        Assert.NotEqual(RESULT.ERROR_INTERNAL_SERVER, code);
        Player.Load();
        Assert.Equal(before, (Account.Coin, Account.Stone, Account.ActionPoint));
        return code;
    }

    /// <summary>Sends letters with an item until the player has that many.</summary>
    public void Supply(long item, int count)
    {
        long letter = Servers.Mails.Send(Player.AccountID, "", "", (item, count));
        Do<NetReceiveMail, NetReceiveMailAck>(new(Header, Player.AccountID, [letter]));
    }

    public int Count(long item) => Stack(item)?.Count ?? 0;

    public ItemEntity? Stack(long item) => All<ItemEntity>(Account.ItemBackpack).FirstOrDefault(stack => stack.Template == item);

    public T Get<T>(CoreID id) where T : CoreObject => (T)Player.Store.getCoreObject(id)!;

    public T Get<T>(long number) where T : CoreObject => Get<T>(new CoreID(typeof(T).Name, number));

    public IEnumerable<T> All<T>(IReadOnlyList<CoreID>? ids) where T : CoreObject => ids!.Select(Get<T>);

    public void Dispose()
    {
        Player.Dispose();
        Servers.DisposeAsync().AsTask().GetAwaiter().GetResult();
    }
}
