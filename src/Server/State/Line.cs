namespace Zentor.Server.State;

/// <summary>Identifies a request's connection and its place on it.</summary>
/// <param name="Client">The number of the client program; 0 for one that doesn't count its answers.</param>
/// <param name="Connection">Tells a repeated request, which comes on another connection, from a new one.</param>
/// <param name="Answer">Number of the answer on this connection, from 1.</param>
public readonly record struct Line(long Account, long Client, long Connection, int Answer);
