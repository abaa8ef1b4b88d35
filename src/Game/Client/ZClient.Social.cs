using System.Text.Json;
using Zentor.Game.Platform;
using Zentor.Networking;

namespace Zentor.Game.Client;

// Outside accounts bound to the player's, and the move of an account to another machine.
public sealed partial class ZClient
{
    public enum BindSocialMode
    {
        BindIfPossible = 0,
        ForceBind = 1,
        Unbind = 2,
    }

    /// <summary>
    /// Scrambles what is said about a move; client and servers must have the same. It hides nothing from anybody who looks:
    /// never log what it covers.
    /// </summary>
    public static string cipherBook => Settings.TransferKey;

    public sealed class SocialInfoParam
    {
        public string social = "";
        public long account;
    }

    /// <summary>The game account that an outside account is bound to, beside the one on this device.</summary>
    public sealed class SocialInfoAckParam
    {
        public long social_accid; // 0: bound to none
        public string social_playername = "";
        public int social_level;
        public int social_stone;
        public int social_coin;
        public long account_accid;
        public string account_playername = "";
        public int account_level;
        public int account_stone;
        public int account_coin;
    }

    /// <summary>Asks the login server, apart from the lobby's connection. Null when there is no answer: nobody is told.</summary>
    public async Task<SocialInfoAckParam?> GetSocialInfo(long accountID, string socialID)
    {
        CancellationToken restarted = _restarted.Token;
        LoginServer server;
        try
        {
            server = await LoginServer.Connect(restarted);
        }
        catch (Exception) when (!restarted.IsCancellationRequested)
        {
            Core.Log.Error("Exception occurs on connecting to Login server.");
            return null;
        }

        using (server)
        {
            NetGetSocialInfoAck ack;
            try
            {
                string json = ToJson(new SocialInfoParam { social = socialID, account = accountID });
                ack = await LoginServer.Answer(server.Client.GetSocialInfo(new NetGetSocialInfo(ProtocolVer, 0, json)), restarted);
            }
            catch (Exception) when (!restarted.IsCancellationRequested)
            {
                Core.Log.Error("Exception occurs on requesting GetSocialInfo.");
                return null;
            }

            if (!ack.Succeed())
            {
                Core.Log.Error($"GetSocialInfo ends up with error -- ResponseCode: {ack.Result.ResponseCode}");
                return null;
            }

            try
            {
                return FromJson<SocialInfoAckParam>(ack.Result.JsonData);
            }
            catch (JsonException)
            {
                Core.Log.Error($"Failed on parsing JSON content carried from NetGetSocialInfoAck: {ack.Result.JsonData}");
                return null;
            }
        }
    }

    /// <param name="mode">What is asked for.</param>
    /// <param name="previousSocialID">Whom to unbind; binding takes whoever is signed in.</param>
    public Task<NetBindSocialAck> BindSocialId(BindSocialMode mode, string? previousSocialID = null)
    {
        string signedIn = QvSocialAuth.Authenticated ? QvSocialAuth.ActiveIdentification!.Value.UserID : "";
        (byte bind, string socialID) = mode switch
        {
            BindSocialMode.ForceBind => ((byte)1, signedIn),
            BindSocialMode.Unbind => ((byte)2, previousSocialID ?? ""),
            _ => ((byte)0, signedIn),
        };
        return Try(() => Lobby.BindSocialId(new NetBindSocial(GetHeader(), DeviceCode.Value, DeviceInfo.UniqueID, socialID, bind)));
    }

    /// <summary>Asks for a code that moves this account to another machine. It comes back scrambled.</summary>
    public Task<NetApplyAccountTransferAck> ApplyAccountTransfer()
    {
        byte[] account = Scramble(Account!.ID.ID.ToString(System.Globalization.CultureInfo.InvariantCulture));
        byte[] code = Scramble(DeviceCode.Value);
        byte[] model = Scramble(DeviceInfo.Model);
        return Try(() => Lobby.ApplyAccountTransfer(new NetApplyAccountTransfer(GetHeader(), account, code, model)));
    }

    /// <summary>Takes over the account that a code was given for. The game must restart afterwards.</summary>
    public Task<NetDoAccountTransferAck> DoAccountTransfer(string _code) => Try(() => Lobby.DoAccountTransfer(new NetDoAccountTransfer(GetHeader(), _code)));

    // One byte for each character: the peers cut the rest off.
    private static byte[] Scramble(string text)
    {
        string key = cipherBook;
        return [.. text.Select((letter, i) => (byte)(letter ^ key[i % key.Length]))];
    }
}
