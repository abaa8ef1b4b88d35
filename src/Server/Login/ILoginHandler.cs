using Zentor.Networking;

namespace Zentor.Server.Login;

/// <summary>Serves one type of request to the login server.</summary>
public interface ILoginHandler<in TRequest, out TAck> : IRequestHandler<LoginSession, TRequest, TAck>;
