/*
 * Listens for login connections and gives each one its own LoginSession, while a single
 * dispatcher, built from the ILoginHandler services, serves the requests of them all.
 */
using System.Net;
using Zentor.Networking;

namespace Zentor.Server.Login;

/// <summary>Gives devices their codes and tells them the lobby's address, as JSON in the answer's head.</summary>
public sealed class LoginServer : IAsyncDisposable
{
    private readonly ServerListener _listener;

    internal LoginServer(IPEndPoint at, GameClock clock, Services services)
    {
        // Builds the answer that the dispatcher uses when it has just a result code to send,
        // stamped with the current time.
        NetResult Result(RESULT code) => new(code, 0, "", clock.Now);
        var dispatcher = new RequestDispatcher<LoginSession>(services.All(typeof(ILoginHandler<,>)),
            Result, (_, _) => null, _ => RESULT.SUCCEED);
        _listener = new ServerListener(new CoreObjectManager(),
            (connection, token) => dispatcher.ServeAsync(new LoginSession(connection.Caller), connection, token), at);
    }

    public string Address => _listener.Address;

    public ValueTask DisposeAsync() => _listener.DisposeAsync();
}
