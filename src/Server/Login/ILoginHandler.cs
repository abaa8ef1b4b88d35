using Zentor.Networking;

namespace Zentor.Server.Login;

/// <summary>Marks what the login server handles.</summary>
public interface ILoginHandler<in TRequest, out TAck> : IRequestHandler<LoginSession, TRequest, TAck>;
