using System.Net;

namespace Zentor.Server.Login;

/// <summary>One connection to the login server, which keeps nothing between two requests.</summary>
/// <param name="Caller">Null for the servers' own machine.</param>
public sealed record LoginSession(IPAddress? Caller);
