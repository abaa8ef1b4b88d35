using Zentor.Core;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Runs a request's handler: finds the player, opens the transaction and adds the common parts of the answer.</summary>
public sealed class PlayerRequests(
    Gate gate, Players players, Sessions sessions, Settlement settlement, SystemUnlocks systems, Answers answers, GameClock clock)
{
    public NetResult Result(RESULT code) => new(code, 0, "", clock.Now);

    public TAck Serve<TRequest, TAck>(LobbySession session, TRequest request, IPlayerHandler<TRequest, TAck> handler)
    {
        long age = clock.Now - session.LoggedIn; // taken now, since the gate may be busy for a while
        return gate.Alone(() => Serve(session, age, request, handler));
    }

    /// <summary>Null when another connection has taken the account over.</summary>
    public Player? Find(LobbySession session) => sessions.Find(session.Account) == session ? players.Find(session.Account) : null;

    /// <summary>Applies and saves all changes that time alone has made, even if the request is refused afterwards.</summary>
    public void Settle(Player player, Action<Player>? prepare = null)
    {
        try
        {
            settlement.Settle(player);
            systems.OpenReached(player);
            prepare?.Invoke(player);
        }
        catch
        {
            players.Undo();
            throw;
        }

        if (player.HasChanged)
            gate.Change(() => Save(player));
    }

    private TAck Serve<TRequest, TAck>(LobbySession session, long age, TRequest request, IPlayerHandler<TRequest, TAck> handler)
    {
        TAck ack = PlayerAck<TAck>.Empty;
        if (Find(session) is not { } player)
            return PlayerAck<TAck>.Fill(ack, Result(RESULT.ERROR_UNAUTHORIZED), default);

        RESULT code = RESULT.SUCCEED;
        try
        {
            Settle(player, handler.Prepare);
            bool isRepeated = answers.TryFind(session.Line, age, request, out ack);
            if (isRepeated)
                code = PlayerAck<TAck>.CodeOf(ack);
            if (isRepeated || gate.Change(() => Handle(player, session, request, handler, out code, out ack)))
                session.Answered = clock.Now; // the disk has taken its time
        }
        catch (Exception error)
        {
            Log.Error(error, $"{typeof(TRequest).Name} of account {player.Id} failed and changed nothing");
            return PlayerAck<TAck>.Fill(PlayerAck<TAck>.Empty, Result(RESULT.ERROR_INTERNAL_SERVER), default);
        }

        ack = PlayerAck<TAck>.Fill(ack, Result(code), default);
        return PlayerAck<TAck>.HasSync
            ? PlayerAck<TAck>.Fill(ack, Result(code), player.Outbox.Take(player.Store, new SyncMeasure(player.Store).RoomBeside(ack)))
            : ack;
    }

    /// <summary>Whether it has changed the player.</summary>
    private bool Handle<TRequest, TAck>(
        Player player, LobbySession session, TRequest request, IPlayerHandler<TRequest, TAck> handler, out RESULT code, out TAck ack)
    {
        ack = PlayerAck<TAck>.Empty;
        code = handler.Handle(player, request, ref ack);
        if (!player.HasChanged)
            return false;
        if (code > RESULT.SUCCEED)
            throw new InvalidOperationException($"{handler.GetType().Name} changed the player and then refused with {code}");
        systems.OpenReached(player);
        Save(player);
        answers.Keep(session.Line, request, PlayerAck<TAck>.Fill(ack, Result(code), default));
        return true;
    }

    private bool Save(Player player)
    {
        players.Save(player);
        return true;
    }
}
