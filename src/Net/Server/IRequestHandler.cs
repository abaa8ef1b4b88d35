namespace Zentor.Networking;

/// <summary>
/// Serves one type of request. It checks everything first and changes things last: a refused request leaves no trace.
/// </summary>
/// <typeparam name="TSession">What a server knows about a connection.</typeparam>
/// <typeparam name="TRequest">The request.</typeparam>
/// <typeparam name="TAck">Its answer.</typeparam>
public interface IRequestHandler<in TSession, in TRequest, out TAck>
{
    TAck Handle(TSession session, TRequest request);
}

/// <summary>Like <see cref="IRequestHandler{TSession, TRequest, TAck}"/>, for the one request that has several answers.</summary>
public interface IStreamingHandler<in TSession, in TRequest, out TAck>
{
    IEnumerable<TAck> Handle(TSession session, TRequest request);
}
