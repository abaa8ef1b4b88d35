using Zentor.Networking;

namespace Zentor.Server.Lobby;

/// <summary>Puts a player's handler where the dispatcher looks for handlers of connections.</summary>
internal sealed class PlayerRoute<TRequest, TAck>(PlayerRequests requests, IPlayerHandler<TRequest, TAck> handler) : IRequestHandler<LobbySession, TRequest, TAck>
{
    public TAck Handle(LobbySession session, TRequest request) => requests.Serve(session, request, handler);
}
