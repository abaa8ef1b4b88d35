using Zentor.Networking;
using Zentor.Server.Login;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Ties a connection to the account that its device plays, and makes the account on the first visit.</summary>
public sealed class GameLoginHandler(Gate gate, StateFile file, Players players, Devices devices,
    Transfers transfers, Sessions sessions, NewAccount newAccount, Answers answers, SocialIDs socialIDs, GameClock clock)
    : IRequestHandler<LobbySession, NetLogin, NetLoginAck>, ILobbyHandler
{
    /// <summary>Seconds until a device asks again when another one plays its account.</summary>
    private const int RetrySeconds = 10;

    /// <summary>Of each text about the device. The whole account has to fit into a frame.</summary>
    private const int LongestText = 1024;

    /// <param name="AnswersHeard">Answers that the client got on its last connection with any;
    /// null for a client that doesn't count them.</param>
    private sealed record Extra(
        string? device, string? osVersion, string? language, string? bundleVersion,
        string? ip, string? countryCode, long ClientNumber = 0, int? AnswersHeard = null);

    public NetLoginAck Handle(LobbySession session, NetLogin request)
    {
        request = request with { SocialID = socialIDs.Proved(request.SocialID, request.header.JsonData) }; // which may take a while
        return gate.Alone(() => Enter(session, request));
    }

    private NetLoginAck Enter(LobbySession session, NetLogin request)
    {
        Extra? extra = LoginJson.Read<Extra>(request.header.JsonData);
        Player? player = null;
        NetLoginAck answer = gate.Change(() => Login(session, request, extra, out player));
        if (player is null)
            return answer;

        sessions.Leave(session); // a connection may log in again
        session.Account = player.Id;
        session.Client = extra is { AnswersHeard: not null } ? extra.ClientNumber : 0;
        session.LoggedIn = clock.Now;
        session.Answered = null;
        player.Outbox.Reconnect(session.Client, players.ObjectsOf(player));
        player.DeviceCode = request.RCode;
        sessions.Enter(session);
        return answer;
    }

    private NetLoginAck Login(LobbySession session, NetLogin request, Extra? extra, out Player? entered)
    {
        entered = null;
        if (!devices.Knows(request.RCode, request.UID))
            return Answer(RESULT.ERROR_MEMBER_LOGIN_RCODE_FAIL);

        long account = AccountOf(request);
        if (extra is { AnswersHeard: { } heard })
            answers.Hear(account, extra.ClientNumber, heard); // the client reports it only once, so use it even if this login is refused
        if (sessions.Find(account) is { } other && other != session && players.Find(account)!.DeviceCode != request.RCode)
            return Answer(RESULT.ERROR_DUPLICATE_LOGIN, ttl: RetrySeconds);
        if (transfers.PendingOf(account) is { } pending)
            return Answer(RESULT.ERROR_WAITING_ACCOUNT_TRANSFER, ttl: pending.SecondsLeft, transferCode: pending.CodeFor(request.RCode));

        Player player = players.Find(account) ?? Create(request.RCode, extra?.language);
        newAccount.Complete(player);
        Note(player.Account, extra);
        players.Save(player);
        entered = player;
        return Answer(RESULT.SUCCEED, player);
    }

    private NetLoginAck Answer(RESULT code, Player? player = null, int ttl = 0, string transferCode = "") =>
        new(new NetResult(code, 0, "", clock.Now), player?.Id ?? 0, player?.Account.ShowID ?? "", ttl, transferCode);

    /// <summary>A social sign-in leads to the account that it is bound to, and the device plays that one from now on.</summary>
    private long AccountOf(NetLogin request)
    {
        if (request.SocialID.Length > 0 && file.Value("SELECT Id FROM Accounts WHERE SocialID = $0", request.SocialID) is long bound)
        {
            devices.Bind(request.RCode, bound);
            return bound;
        }

        return devices.AccountOf(request.RCode);
    }

    private Player Create(string deviceCode, string? language)
    {
        Player player = newAccount.Create(language);
        devices.Bind(deviceCode, player.Id);
        return player;
    }

    private void Note(Account account, Extra? extra)
    {
        account.LastLoginDate = (int)clock.Now;
        if (extra == null)
            return;
        account.LastDevice = Short(extra.device);
        account.LastOsVersion = Short(extra.osVersion);
        account.Language = Short(extra.language);
        account.BundleVersion = Short(extra.bundleVersion);
        account.LastIP = Short(extra.ip);
        account.Location = Short(extra.countryCode);

        static string Short(string? text) => text is { Length: <= LongestText } ? text : "";
    }
}
