namespace Zentor.Server.Login;

/// <summary>Empty: the login server keeps nothing between two requests of a connection.</summary>
public sealed record LoginSession;
