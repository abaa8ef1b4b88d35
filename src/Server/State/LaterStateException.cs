namespace Zentor.Server.State;

/// <summary>A later version of the game has written the file. It is whole, and must never be put aside.</summary>
public sealed class LaterStateException(string path) : IOException($"{path} was written by a later version of the game");
