using System.Text.Json;
using System.Text.Json.Serialization;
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
    /// Key that scrambles the messages about an account's transfer. Client and servers must have the same. It is no encryption, so never
    /// log what it covers.
    /// </summary>
    public static string cipherBook => Settings.TransferKey;

    public sealed class SocialInfoParam
    {
        public string social = "";
        public long account;

        /// <inheritdoc cref="SocialProof.SocialToken"/>
        [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
        public string? SocialToken;
    }

    public sealed class SocialProof
    {
        /// <summary>
        /// What the sign-in service has handed out to prove that the outside account is the player's. Left out when there is none: not all
        /// servers know it.
        /// </summary>
        public string SocialToken = "";
    }

    /// <summary>The game account that is bound to an outside account.</summary>
    public sealed class SocialInfoAckParam
    {
        public long social_accid; // 0 when it isn't bound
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

    /// <summary>
    /// Asks the login server for the account that is bound to an outside account. Null when there is no answer; the player isn't told.
    /// </summary>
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
                string json = ToJson(new SocialInfoParam { social = socialID, account = accountID, SocialToken = SocialToken });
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

    /// <param name="mode">Binds only an outside account that is free, binds it in any case, or unbinds it.</param>
    /// <param name="previousSocialID">Id of the outside account to unbind. Binding uses the one that is signed in.</param>
    public Task<NetBindSocialAck> BindSocialId(BindSocialMode mode, string? previousSocialID = null)
    {
        string signedIn = QvSocialAuth.Authenticated ? QvSocialAuth.ActiveIdentification!.Value.UserID : "";
        (byte bind, string socialID) = mode switch
        {
            BindSocialMode.ForceBind => ((byte)1, signedIn),
            BindSocialMode.Unbind => ((byte)2, previousSocialID ?? ""),
            _ => ((byte)0, signedIn),
        };
        string proof = SocialToken is { } token ? ToJson(new SocialProof { SocialToken = token }) : "";
        return Try(() => Lobby.BindSocialId(new NetBindSocial(GetHeader(proof), DeviceCode.Value, DeviceInfo.UniqueID, socialID, bind)));
    }

    /// <summary>Asks for a code that moves this account to another device. The code comes back scrambled.</summary>
    public Task<NetApplyAccountTransferAck> ApplyAccountTransfer()
    {
        byte[] account = Scramble(Account!.ID.ID.ToString(System.Globalization.CultureInfo.InvariantCulture));
        byte[] code = Scramble(DeviceCode.Value);
        byte[] model = Scramble(DeviceInfo.Model);
        return Try(() => Lobby.ApplyAccountTransfer(new NetApplyAccountTransfer(GetHeader(), account, code, model)));
    }

    /// <summary>Moves the account of this code to this device. The game must restart afterwards.</summary>
    public Task<NetDoAccountTransferAck> DoAccountTransfer(string _code) =>
        Try(() => Lobby.DoAccountTransfer(new NetDoAccountTransfer(GetHeader(), _code)));

    /// <summary>Only for the game's own servers: with it another server could sign in there as this player.</summary>
    private static string? SocialToken =>
        Settings.Hosts.Visited.Length == 0 && QvSocialAuth.ActiveAuth?.Token is { Length: > 0 } token ? token : null;

    // One byte for each character, because the servers cut off the rest.
    private static byte[] Scramble(string text)
    {
        string key = cipherBook;
        return [.. text.Select((letter, i) => (byte)(letter ^ key[i % key.Length]))];
    }
}
