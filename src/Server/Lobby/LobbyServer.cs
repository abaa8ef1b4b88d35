/*
 * Builds the lobby's listener from the services and keeps it until disposal. Player handlers are
 * wrapped in a PlayerRoute and join the connection handlers in one dispatcher, which serves each
 * connection with a LobbySession of its own. When serving ends, even by an exception, the session
 * leaves Sessions within the gate, and Answers is told how long it lasted.
 */
using System.Net;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Runs the server that answers the requests of logged-in players.</summary>
public sealed class LobbyServer : IAsyncDisposable
{
    /// <summary>Requests without a handler that only read: they get an empty answer. Others without a handler are refused.</summary>
    private static readonly string[] _questions = ["Ping", "GetOpenPromotion"];

    private readonly ServerListener _listener;

    internal LobbyServer(IPEndPoint at, Services services)
    {
        var gate = services.Get<Gate>();
        var sessions = services.Get<Sessions>();
        var answers = services.Get<Answers>();
        var clock = services.Get<GameClock>();
        var requests = services.Get<PlayerRequests>();
        // In the check before a call, null lets it pass. While the session's Account is 0, only
        // GameLogin and Ping do.
        var dispatcher = new RequestDispatcher<LobbySession>(
            [
                .. services.All(typeof(IPlayerHandler<,>)).Select(handler => Route(requests, handler)),
                .. services.All(typeof(ILobbyHandler)),
            ],
            requests.Result,
            (session, call) =>
                session.Account != 0 || call.Name is "GameLogin" or "Ping" ? null : requests.Result(RESULT.ERROR_UNAUTHORIZED),
            call => _questions.Contains(call.Name) ? RESULT.SUCCEED : RESULT.ERROR_UNAVAILABLE);

        _listener = new ServerListener(new CoreObjectManager(), async (connection, token) =>
        {
            var session = new LobbySession(connection);
            try
            {
                await dispatcher.ServeAsync(session, connection, token);
            }
            finally
            {
                long ended = clock.Now; // taken now, since the gate may be busy for a while
                gate.Alone(() => Leave(session, ended));
            }
        }, at);

        bool Leave(LobbySession session, long ended)
        {
            // Answers hears of the end only if Sessions really gave up this session.
            if (!sessions.Leave(session))
                return false;
            // Answered is null until a change has been answered, and then the second span is null
            // as well.
            answers.End(session.Line, ended - session.LoggedIn, ended - session.Answered);
            return true;
        }
    }

    public string Address => _listener.Address;

    public ValueTask DisposeAsync() => _listener.DisposeAsync();

    /// <summary>
    /// Handlers arrive as plain objects, so the request and answer types are read from their
    /// interface by reflection. Single throws while the server is being built if a handler
    /// implements IPlayerHandler for two requests: one class serves one type.
    /// </summary>
    private static object Route(PlayerRequests requests, object handler)
    {
        Type[] messages = handler.GetType().GetInterfaces()
            .Single(face => face.IsGenericType && face.GetGenericTypeDefinition() == typeof(IPlayerHandler<,>)).GetGenericArguments();
        return Activator.CreateInstance(typeof(PlayerRoute<,>).MakeGenericType(messages), requests, handler)!;
    }
}
