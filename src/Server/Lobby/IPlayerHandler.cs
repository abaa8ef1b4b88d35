using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>
/// Serves one type of request of a player who is logged in. It checks everything first and changes things last. Add a class
/// and it is found; head and changed objects are put into the answer, and the changes into the file, by whoever calls it.
/// </summary>
public interface IPlayerHandler<in TRequest, TAck>
{
    /// <summary>What the visit itself brings about, such as a new day's missions. It stays, whatever becomes of the request.</summary>
    void Prepare(Player player)
    {
    }

    /// <summary>A code above 0 refuses, and then nothing may have changed.</summary>
    /// <param name="player">Whose connection it is. What the request says about that counts for nothing.</param>
    /// <param name="request">What is asked for.</param>
    /// <param name="ack">The answer's own fields, empty at first.</param>
    RESULT Handle(Player player, TRequest request, ref TAck ack);
}

