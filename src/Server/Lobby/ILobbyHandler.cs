namespace Zentor.Server.Lobby;

/// <summary>Marks the few handlers that deal with a connection and not with a player.</summary>
public interface ILobbyHandler;
