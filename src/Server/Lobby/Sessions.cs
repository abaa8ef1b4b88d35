namespace Zentor.Server.Lobby;

/// <summary>The connected players, with one connection for each account.</summary>
public sealed class Sessions
{
    private readonly Dictionary<long, LobbySession> _online = [];

    public LobbySession? Find(long account) => _online.GetValueOrDefault(account);

    /// <summary>The account's connection before it, if any, ends.</summary>
    public void Enter(LobbySession session)
    {
        if (_online.TryGetValue(session.Account, out LobbySession? before) && before != session)
            before.Close();
        _online[session.Account] = session;
    }

    public bool Leave(LobbySession session) => Find(session.Account) == session && _online.Remove(session.Account);

    /// <summary>Closes the account's connection.</summary>
    public void End(long account)
    {
        if (_online.Remove(account, out LobbySession? present))
            present.Close();
    }
}
