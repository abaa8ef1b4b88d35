using Zentor.Networking;

namespace Zentor.Game.Client;

// The player's state and the server's clock. The answers write the state into the object store while they are read.
public sealed partial class ZClient
{
    /// <summary>
    /// Loads the player's whole state after a login. The server can send it in several parts, of which the last one is returned.
    /// </summary>
    public async Task<NetGetPlayerInfoAck> GetPlayerInfo()
    {
        Log($"AccountID: {_AccountID}");
        NetGetPlayerInfoAck ack = await Try(() => GetAllParts(Lobby));
        if (ack.Succeed())
        {
            Account = Account.Resolve(_AccountID) ?? throw new InvalidDataException($"The server sent no account {_AccountID}");
            Log($"PlayerName:{Account.PlayerName} Stone:{Account.Stone} AP:{Account.ActionPoint}");
            new ZentorEventPlayerInfoArgs().SendEvent();
            new ZentorEventItemEntityChangedArgs().SendEvent();
        }

        return ack;
    }

    // One attempt to load all parts. After a lost connection the next attempt loads all of them again.
    private static async Task<NetGetPlayerInfoAck> GetAllParts(ZentorClient lobby)
    {
        NetGetPlayerInfoAck ack = await lobby.GetPlayerInfo(new NetGetPlayerInfo(GetHeader(), _AccountID, 0, ""));
        IAsyncStreamReader<NetGetPlayerInfoAck> parts = lobby.GetPlayerInfoStreaming();
        while (ack.WaitForMore() && await parts.MoveNextAsync())
            ack = parts.Current;
        return ack;
    }

    /// <summary>Updates what changes with time: energy, tickets, the day.</summary>
    public async Task<NetGetPlayerUpdateAck> GetPlayerUpdate()
    {
        Log($"Get Player Update, AccountID: {_AccountID}");
        NetGetPlayerUpdateAck ack = await Try(() => Lobby.GetPlayerUpdate(new NetGetPlayerUpdate(GetHeader(), _AccountID)));
        if (ack.Succeed())
        {
            Log($"Player Updated. PlayerName:{Account?.PlayerName} Stone:{Account?.Stone} AP:{Account?.ActionPoint}");
            new ZentorEventPlayerInfoArgs().SendEvent();
            new ZentorEventItemEntityChangedArgs().SendEvent();
        }

        return ack;
    }

    /// <summary>Loads what others can see of a player. The account's number isn't used for the player's own profile.</summary>
    public Task<NetGetPlayerViewAck> GetPlayerView(bool _IsPlayerSelf, long targetPlayerID)
    {
        long account = _IsPlayerSelf ? _AccountID : targetPlayerID;
        return Try(() => Lobby.GetPlayerView(new NetGetPlayerView(GetHeader(), account)));
    }

    public async Task<NetGetServerTimestampAck> GetServerTimeStamp()
    {
        Log($"Get Server Time Stamp: {_AccountID}");
        NetGetServerTimestampAck ack = await Try(() => Lobby.GetServerTimestamp(new NetGetServerTimestamp()));
        if (ack.Succeed())
            Log($"Server Time Stamp: {ack.Result.ServerTS}");
        return ack;
    }
}
