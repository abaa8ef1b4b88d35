using Zentor.Networking;

namespace Zentor.Server.Lobby;

/// <summary>Adapts a player's handler to the dispatcher, which only knows connections.</summary>
internal sealed class PlayerRoute<TRequest, TAck>(PlayerRequests requests, IPlayerHandler<TRequest, TAck> handler)
    : IRequestHandler<LobbySession, TRequest, TAck>
{
    public TAck Handle(LobbySession session, TRequest request) => requests.Serve(session, request, handler);
}
