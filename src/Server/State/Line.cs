namespace Zentor.Server.State;

/// <summary>Where a request came from.</summary>
/// <param name="Client">The number of the client's program; 0 for one that doesn't count its answers.</param>
/// <param name="Connection">Tells a later request on the same connection, which is meant, from a repeated one.</param>
/// <param name="Answer">The number that the answer will have on that connection, from 1.</param>
public readonly record struct Line(long Account, long Client, long Connection, int Answer);
