namespace Zentor.Server.Login;

/// <summary>Nothing is kept between two requests of a connection.</summary>
public sealed record LoginSession;
