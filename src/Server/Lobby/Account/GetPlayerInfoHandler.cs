/*
 * Answers with a full snapshot of the player, split into parts. Handle runs Answer through the
 * gate, and Answer returns a finished array, so the objects are read and copied in there and not
 * while the parts are being sent.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Sends all objects of the player, in as many answers as they need.</summary>
public sealed class GetPlayerInfoHandler(Gate gate, Players players, PlayerRequests requests, Answers answers, ServerSettings settings)
    : IStreamingHandler<LobbySession, NetGetPlayerInfo, NetGetPlayerInfoAck>, ILobbyHandler
{
    public IEnumerable<NetGetPlayerInfoAck> Handle(LobbySession session, NetGetPlayerInfo request) =>
        gate.Alone(() => Answer(session, request));

    private NetGetPlayerInfoAck[] Answer(LobbySession session, NetGetPlayerInfo request)
    {
        if (requests.Find(session) is not { } player || request.AccId != player.Id)
            return [new NetGetPlayerInfoAck(requests.Result(RESULT.ERROR_UNAUTHORIZED), 0, default)];

        requests.Settle(player);
        // The snapshot holds the present state of the objects, so changes still waiting in the
        // outbox needn't be sent.
        player.Outbox.Clear();
        answers.Forget(session.Line);
        // This query is lazy: the copies are made when it is enumerated for the parts below.
        IEnumerable<CoreObject> objects =
            players.ObjectsOf(player).Select(player.Store.findCoreObject).OfType<CoreObject>().Select(item => item.Copy());
        MultiCoreObjectSync[] parts = [.. MultiCoreObjectSync.Split(player.Store, objects, settings.PlayerInfoPart)];
        // Of three parts, the first two say ERROR_WAIT_FOR_MORE and the last says SUCCEED.
        return [.. parts.Select((part, i) => new NetGetPlayerInfoAck(
            requests.Result(i < parts.Length - 1 ? RESULT.ERROR_WAIT_FOR_MORE : RESULT.SUCCEED), player.Id, part))];
    }
}
