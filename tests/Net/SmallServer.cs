/*
 * Answers login, player info and purchases over a real listener, so that tests can speak to it as
 * a client does. The listener hands a connection to the dispatcher together with a new Session,
 * which holds its own store, account and aircraft, so purchases on one connection don't change
 * another. LoginHandler sets the flag that the dispatcher's check looks at, and the other two
 * handlers work on the session's store.
 */
namespace Zentor.Networking.Tests;

/// <summary>A lobby and login server for one player, just big enough to be spoken to.</summary>
internal sealed class SmallServer : IAsyncDisposable
{
    public const long PlayerNumber = 5;
    public const int Aircraft = 1200; // more than one frame holds
    public const long ServerTime = 1_900_000_000;

    private readonly ServerListener _listener;
    private readonly RequestDispatcher<Session> _dispatcher;

    public SmallServer()
    {
        // The check gives null to a session that is logged in and to the three calls named here.
        // Anything else gets ERROR_UNAUTHORIZED.
        _dispatcher = new RequestDispatcher<Session>([new LoginHandler(), new PlayerInfoHandler(), new BuyHandler()], Result,
            (session, call) =>
                session.IsLoggedIn || call.Name is "GameLogin" or "Ping" or "MemberLogin" ? null : Result(RESULT.ERROR_UNAUTHORIZED),
            _ => RESULT.SUCCEED);
        _listener = new ServerListener(Stores.New(), (connection, token) => _dispatcher.ServeAsync(new Session(), connection, token));
    }

    public string Address => _listener.Address;

    public ValueTask DisposeAsync() => _listener.DisposeAsync();

    private static NetResult Result(RESULT code) => new(code, 0, "", ServerTime);

    private sealed class Session
    {
        public Session()
        {
            Store = Stores.New();
            Account = (Account)Store.createCoreObject(new CoreID("Account", PlayerNumber));
            Account.PlayerName = "Čáp";
            Account.Coin = 100;
            Account.AirplaneBackpack = [.. Enumerable.Range(1, Aircraft).Select(number => new CoreID("AirplaneEntity", number))];
            Fleet = [.. Account.AirplaneBackpack.Select(id => Store.createCoreObject(id))];
            // Recording starts last, so that the account and its 1200 aircraft don't count as
            // changes and the first purchase answers only with what it changed.
            Store.Changes = new CoreChanges();
        }

        public CoreObjectManager Store { get; }

        public Account Account { get; }

        public CoreObject[] Fleet { get; }

        public bool IsLoggedIn { get; set; }
    }

    private sealed class LoginHandler : IRequestHandler<Session, NetLogin, NetLoginAck>
    {
        public NetLoginAck Handle(Session session, NetLogin request)
        {
            // A wrong code also logs out a session that was logged in before.
            session.IsLoggedIn = request.RCode == "code";
            return session.IsLoggedIn
                ? new NetLoginAck(Result(RESULT.SUCCEED), PlayerNumber, "A1", 0, "")
                : WireCodec<NetLoginAck>.Empty(Result(RESULT.ERROR_MEMBER_LOGIN_RCODE_FAIL));
        }
    }

    private sealed class PlayerInfoHandler : IStreamingHandler<Session, NetGetPlayerInfo, NetGetPlayerInfoAck>
    {
        public IEnumerable<NetGetPlayerInfoAck> Handle(Session session, NetGetPlayerInfo request)
        {
            MultiCoreObjectSync[] parts = [.. MultiCoreObjectSync.Split(session.Store, [session.Account, .. session.Fleet])];
            // Of three parts, the first two say ERROR_WAIT_FOR_MORE and the third SUCCEED, which
            // tells the client where the answer ends.
            for (int i = 0; i < parts.Length; i++)
                yield return new NetGetPlayerInfoAck(Result(i < parts.Length - 1 ? RESULT.ERROR_WAIT_FOR_MORE : RESULT.SUCCEED),
                    PlayerNumber, parts[i]);
        }
    }

    private sealed class BuyHandler : IRequestHandler<Session, NetBuyShopItem, NetBuyShopItemAck>
    {
        public NetBuyShopItemAck Handle(Session session, NetBuyShopItem request)
        {
            // A piece costs one coin: with 100 coins, 100 pieces leave 0, and 101 are refused with
            // nothing changed.
            if (request.num > session.Account.Coin)
                return WireCodec<NetBuyShopItemAck>.Empty(Result(RESULT.ERROR_SHOP_COST_NOT_ENOUGH));
            session.Account.Coin -= request.num;
            // Take comes after the coins are paid, or the answer would lack them.
            return new NetBuyShopItemAck(Result(RESULT.SUCCEED), [new RewardItem(new CoreID("Item", request.itemID), request.num)],
                session.Store.Changes!.Take());
        }
    }
}
