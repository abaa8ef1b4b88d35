using Zentor.Networking;

namespace Zentor.Game.Client;

// The player's state and the server's clock. The state itself lands in the store while an answer is read.
public sealed partial class ZClient
{
    /// <summary>Brings the whole state after a login. The server may send it in several parts: the last one is the answer.</summary>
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

    // One attempt: when the line is lost between two parts, the next one asks for all of them.
    private static async Task<NetGetPlayerInfoAck> GetAllParts(ZentorClient lobby)
    {
        NetGetPlayerInfoAck ack = await lobby.GetPlayerInfo(new NetGetPlayerInfo(GetHeader(), _AccountID, 0, ""));
        IAsyncStreamReader<NetGetPlayerInfoAck> parts = lobby.GetPlayerInfoStreaming();
        while (ack.WaitForMore() && await parts.MoveNextAsync())
            ack = parts.Current;
        return ack;
    }

    /// <summary>Brings what time has changed: energy, tickets, a new day.</summary>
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

    /// <summary>What others may see of a player. The number is only asked for when it isn't the player's own profile.</summary>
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
