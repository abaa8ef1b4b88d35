using Zentor.Networking;
using Zentor.Server.Login;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Ties a connection to the account that its device plays, and makes the account on the first visit.</summary>
public sealed class GameLoginHandler(Gate gate, StateFile file, Players players, Devices devices, Transfers transfers, Sessions sessions, NewAccount newAccount, GameClock clock)
    : IRequestHandler<LobbySession, NetLogin, NetLoginAck>, ILobbyHandler
{
    /// <summary>After so many seconds a device that found its account in use asks again.</summary>
    private const int RetrySeconds = 10;

    private sealed record Extra(string? device, string? osVersion, string? language, string? bundleVersion, string? ip, string? countryCode);

    public NetLoginAck Handle(LobbySession session, NetLogin request) => gate.Read(() =>
    {
        try
        {
            return gate.Change(() => Login(session, request));
        }
        catch
        {
            players.ForgetChanged(); // the file has the truth
            throw;
        }
    });

    private NetLoginAck Login(LobbySession session, NetLogin request)
    {
        if (!devices.Knows(request.RCode, request.UID))
            return Answer(RESULT.ERROR_MEMBER_LOGIN_RCODE_FAIL);

        long account = AccountOf(request);
        if (sessions.Find(account) is { } other && other != session && players.Find(account)!.DeviceCode != request.RCode)
            return Answer(RESULT.ERROR_DUPLICATE_LOGIN, ttl: RetrySeconds);
        if (transfers.PendingOf(account) is { } pending)
            return Answer(RESULT.ERROR_WAITING_ACCOUNT_TRANSFER, ttl: pending.SecondsLeft, transferCode: pending.CodeFor(request.RCode));

        Extra? extra = LoginJson.Read<Extra>(request.header.JsonData);
        Player player = players.Find(account) ?? Create(request.RCode, extra?.language);
        newAccount.Complete(player);
        Note(player.Account, extra);
        player.Outbox.Add(players.Save(player));
        player.Outbox.Reconnect(players.ObjectsOf(player));
        sessions.Leave(session); // a connection may log in again
        (session.Account, session.LoggedIn, session.Answered) = (player.Id, clock.Now, null);
        player.DeviceCode = request.RCode;
        sessions.Enter(session);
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
        account.LastDevice = extra.device ?? "";
        account.LastOsVersion = extra.osVersion ?? "";
        account.Language = extra.language ?? "";
        account.BundleVersion = extra.bundleVersion ?? "";
        account.LastIP = extra.ip ?? "";
        account.Location = extra.countryCode ?? "";
    }
}
