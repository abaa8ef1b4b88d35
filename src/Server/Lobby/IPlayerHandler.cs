using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>
/// Serves one type of request of a player who is logged in. Check everything first, change things last. A new class is found by
/// itself. <see cref="PlayerRequests"/> adds the result and the changed objects to the answer and saves the changes.
/// </summary>
public interface IPlayerHandler<in TRequest, TAck>
{
    /// <summary>
    /// Changes that the visit itself makes, such as the missions of a new day. They are saved even if the request is refused.
    /// </summary>
    void Prepare(Player player)
    {
    }

    /// <summary>Carries out the request. A result above 0 refuses it; then nothing may have changed.</summary>
    /// <param name="player">The player of this connection. Never take the account from the request.</param>
    /// <param name="request">The request.</param>
    /// <param name="ack">The answer's own fields, empty at first.</param>
    RESULT Handle(Player player, TRequest request, ref TAck ack);
}

