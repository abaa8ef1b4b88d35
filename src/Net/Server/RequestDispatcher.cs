using Zentor.Core;

namespace Zentor.Networking;

/// <summary>
/// Gives each request to its handler and sends the answer. Every request of a known type gets an answer, also after an error: the
/// peer's call would wait for ever.
/// </summary>
public sealed class RequestDispatcher<TSession>
{
    private readonly Dictionary<int, Route> _routes = [];
    private readonly Func<TSession, ServiceCall, NetResult?> _refuse;
    private readonly Func<RESULT, NetResult> _result;

    /// <param name="handlers">One object for each type of request.</param>
    /// <param name="result">Makes the result of answers that don't come from a handler.</param>
    /// <param name="refuse">
    /// Called before each request. A result other than null refuses it, for instance before the login.
    /// </param>
    /// <param name="unhandled">The result for requests without a handler, whose answers are otherwise empty.</param>
    public RequestDispatcher(
        IEnumerable<object> handlers,
        Func<RESULT, NetResult> result,
        Func<TSession, ServiceCall, NetResult?> refuse,
        Func<ServiceCall, RESULT> unhandled)
    {
        _result = result;
        _refuse = refuse;
        foreach (ServiceCall call in ServiceCall.All)
            _routes.Add(call.RequestID, Make(typeof(UnhandledRoute<>), [call.Ack], call, unhandled(call)));
        foreach (object handler in handlers)
            Add(handler);
    }

    /// <summary>Serves a connection to its end.</summary>
    public async Task ServeAsync(TSession session, ServerConnection connection, CancellationToken token)
    {
        while (await connection.NextAsync(token))
        {
            await Task.Yield(); // whoever sends without a pause would keep the thread, and all others would wait for a free one
            if (!_routes.TryGetValue(connection.RequestID, out Route? route))
            {
                if (connection.Faults++ == 0)
                    Log.Warning($"Nobody knows request {connection.RequestID}");
                if (connection.Answers == 0)
                    return; // a browser: its first letters look like a frame, and a web page could have requests sent behind them
                continue;
            }

            if (_refuse(session, route.Call) is { } refusal)
                await route.AnswerEmptyAsync(connection, refusal, token);
            else
                await ServeAsync(route, session, connection, token);
        }
    }

    private async ValueTask ServeAsync(Route route, TSession session, ServerConnection connection, CancellationToken token)
    {
        RESULT failure;
        try
        {
            await route.ServeAsync(this, session, connection, token);
            return;
        }
        catch (Exception error) when (error is EndOfStreamException or FormatException)
        {
            if (connection.Faults++ == 0)
                Log.Error($"{route.Call.Name} can't be read: {error.Message}");
            failure = RESULT.ERROR_INVALID_PARAM;
        }
        catch (Exception error) when (error is not (OperationCanceledException
            or System.Net.Sockets.SocketException or ObjectDisposedException))
        {
            Log.Error(error, $"{route.Call.Name} failed");
            failure = RESULT.ERROR_INTERNAL_SERVER;
        }

        await route.AnswerEmptyAsync(connection, _result(failure), token);
    }

    private void Add(object handler)
    {
        Type served = handler.GetType().GetInterfaces().FirstOrDefault(type => type.IsGenericType
            && (type.GetGenericTypeDefinition() == typeof(IRequestHandler<,,>)
                || type.GetGenericTypeDefinition() == typeof(IStreamingHandler<,,>)))
            ?? throw new ArgumentException($"{handler.GetType().Name} handles no request");
        Type[] types = served.GetGenericArguments();
        ServiceCall call = ServiceCall.All.FirstOrDefault(call => call.Request == types[1] && call.Ack == types[2])
            ?? throw new ArgumentException($"{handler.GetType().Name}: {types[2].Name} doesn't answer {types[1].Name}");
        if (_routes[call.RequestID].IsHandled)
            throw new ArgumentException($"{handler.GetType().Name}: {call.Name} has a handler already");
        bool isStreaming = served.GetGenericTypeDefinition() == typeof(IStreamingHandler<,,>);
        _routes[call.RequestID] = Make(isStreaming ? typeof(StreamingRoute<,>) : typeof(HandledRoute<,>),
            [types[1], types[2]], call, handler);
    }

    private static Route Make(Type route, Type[] messages, params object[] arguments) =>
        (Route)Activator.CreateInstance(route.MakeGenericType([typeof(TSession), .. messages]), arguments)!;

    private abstract class Route(ServiceCall call)
    {
        public ServiceCall Call { get; } = call;

        public abstract bool IsHandled { get; }

        public abstract ValueTask ServeAsync(
            RequestDispatcher<TSession> dispatcher, TSession session, ServerConnection connection, CancellationToken token);

        public abstract ValueTask AnswerEmptyAsync(ServerConnection connection, NetResult result, CancellationToken token);
    }

    private abstract class Route<TAck>(ServiceCall call) : Route(call)
    {
        public override bool IsHandled => true;

        public override ValueTask AnswerEmptyAsync(ServerConnection connection, NetResult result, CancellationToken token) =>
            connection.AnswerAsync(WireCodec<TAck>.Empty(result), token);
    }

    private sealed class UnhandledRoute<TAck>(ServiceCall call, RESULT code) : Route<TAck>(call)
    {
        public override bool IsHandled => false;

        public override ValueTask ServeAsync(
            RequestDispatcher<TSession> dispatcher, TSession session, ServerConnection connection, CancellationToken token) =>
            AnswerEmptyAsync(connection, dispatcher._result(code), token);
    }

    private sealed class HandledRoute<TRequest, TAck>(ServiceCall call, IRequestHandler<TSession, TRequest, TAck> handler)
        : Route<TAck>(call)
    {
        public override ValueTask ServeAsync(
            RequestDispatcher<TSession> dispatcher, TSession session, ServerConnection connection, CancellationToken token) =>
            connection.AnswerAsync(handler.Handle(session, connection.Read<TRequest>()), token);
    }

    private sealed class StreamingRoute<TRequest, TAck>(ServiceCall call, IStreamingHandler<TSession, TRequest, TAck> handler)
        : Route<TAck>(call)
    {
        public override async ValueTask ServeAsync(
            RequestDispatcher<TSession> dispatcher, TSession session, ServerConnection connection, CancellationToken token)
        {
            foreach (TAck ack in handler.Handle(session, connection.Read<TRequest>()))
                await connection.AnswerAsync(ack, token);
        }
    }
}
