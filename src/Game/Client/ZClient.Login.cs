using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Zentor.Core;
using Zentor.Game.App;
using Zentor.Game.Platform;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Client;

// Login at the login server and at the lobby server. Both repeat until they succeed: the player is told about each failure and starts the
// next attempt.
public sealed partial class ZClient
{
    /// <summary>With all fields, and none null, as the servers expect.</summary>
    private static readonly JsonSerializerOptions _json = new() { IncludeFields = true };

    private Task<NetLoginAck>? _login;
    private string _lobbyURL = "";
    private bool _isLoginHere;
    private bool _connected;

    /// <summary>Random number of this run of the game. The server tells by it two programs apart that play the same account.</summary>
    private long _number = NewNumber();

    /// <summary>Number of answers that the last connection to the lobby has received.</summary>
    private int _answersHeard;

    public sealed class GetRCodeParam
    {
        public string uid = "";
        public string ip = "";
        public string platform = "";
    }

    public sealed class MemberLoginParam
    {
        public string rcode = "";
        public string uid = "";
        public string ip = "";
        public string platform = "";
    }

    public sealed class LoginExtraData
    {
        public string platform = "";
        public string ip = "";
        public string countryCode = "";
        public string NotificationToken = "";
        public string device = "";
        public string osVersion = "";
        public string language = "";
        public long SystemCheckNumber;
        public string bundleVersion = "";

        // With these numbers the lobby recognises a request that is sent again because its answer was lost, and doesn't carry it out twice.
        public long ClientNumber;
        public int AnswersHeard;

        /// <inheritdoc cref="SocialProof.SocialToken"/>
        [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
        public string? SocialToken;
    }

    /// <summary>Systems that the server has switched off. Anything but a JSON object means none.</summary>
    public JsonNode? SystemForbidden { get; private set; }

    /// <summary>Logs in at both servers. A call during a login returns the same task. A restart of the game cancels it.</summary>
    public Task<NetLoginAck> Reconnect() => _login is { IsCompleted: false } running ? running : _login = LogIn(_restarted.Token);

    private async Task<NetLoginAck> LogIn(CancellationToken restarted)
    {
        _cachedAck.Clear();
        _connected = false;
        await ConnectLoginServer(restarted);
        NetLoginAck ack = await ConnectLobbyServer(restarted);
        _connected = true;
        return ack;
    }

    private async Task ConnectLoginServer(CancellationToken restarted)
    {
        while (true)
        {
            string doing = "connect to login channel";
            bool hasCode = !GameTools.HasNoContent(DeviceCode.Value);
            IZentorNetworkResult answer;
            try
            {
                using LoginServer server = await LoginServer.Connect(restarted);
                doing = "connect to login server";
                if (!hasCode && !await FindEarlierCode(server, restarted) && await CreateRCode(server, restarted) is { } refusal)
                {
                    answer = refusal;
                }
                else
                {
                    doing = "member login";
                    answer = await MemberLogin(server, DeviceCode.Value, restarted);
                    if (answer.Succeed())
                    {
                        ReadMemberLogin(answer.Result.JsonData);
                        _isLoginHere = server.IsHere;
                    }
                }
            }
            catch (Exception error) when (!restarted.IsCancellationRequested)
            {
                Core.Log.Error($"[ZClient] Error when {doing}: {error}");
                await ShowConnectionFailure(restarted);
                continue;
            }

            if (answer.Succeed())
            {
                await ShowMaintenanceHint(answer, maintaining: false, restarted);
                return;
            }

            Core.Log.Error($"[ZClient] Error when {doing}: {answer.Result.ResponseCode}");
            bool isUnknown = answer is NetMemberLoginAck { Result.ResponseCode: RESULT.ERROR_MEMBER_LOGIN_RCODE_FAIL };
            if (isUnknown && hasCode)
            {
                await ForgetCode();
                continue;
            }

            if (isUnknown)
                DeviceCode.Value = ""; // just made or accepted, and refused: an earlier code is still where it was put aside
            await ParseLoginError(answer, restarted);
        }
    }

    /// <summary>
    /// The server doesn't know the device code. With the program's own servers the game restarts, and the player chooses from the saved
    /// games. Other servers give a new code at the next attempt, and with it a new account, unless they know an earlier code.
    /// </summary>
    private static async Task ForgetCode()
    {
        bool isHere = Settings.Hosts.RunHere; // then the program first looks for the lost saved game
        if (!isHere)
            DeviceCode.PutAside();
        if (!isHere && _AccountID == 0)
        {
            // The program looks whether the code from home is this server's: its host may have taken the saved game along.
            await (ModuleCoordinator.ServersReady?.Invoke() ?? Task.CompletedTask);
            return;
        }

        ZUtility.RestartGame(); // title and windows would go on showing the account that is gone
        throw new OperationCanceledException("the game restarts, and logs in anew");
    }

    /// <summary>Asks for a device code. Returns the server's refusal, or null when it succeeded.</summary>
    private static async Task<NetGetRCodeAck?> CreateRCode(LoginServer server, CancellationToken restarted)
    {
        var param = new GetRCodeParam
        {
            uid = DeviceInfo.UniqueID,
            ip = SaveManager.GetString(ZDefine.KEY_IP),
            platform = _PlatformString(),
        };
        NetGetRCodeAck ack = await LoginServer.Answer(server.Client.GetRCode(new NetGetRCode(ProtocolVer, 0, ToJson(param))), restarted);
        if (!ack.Succeed())
            return ack;
        string code = FromJson<MemberLoginParam>(ack.Result.JsonData).rcode;
        // The game says the code to whatever server this one names. With lines in it, other programs in the player's network would obey.
        if (GameTools.HasNoContent(code) || code.Any(char.IsWhiteSpace) || code.Any(char.IsControl))
            throw new InvalidDataException("the login server gave no device code");
        Log("Create RC: ");
        DeviceCode.Value = code;
        await SaveManager.Store.SaveAsync(); // before there is an account that only this code opens
        return null;
    }

    private static async Task<NetMemberLoginAck> MemberLogin(LoginServer server, string code, CancellationToken restarted)
    {
        Log("Login RC: ");
        var param = new MemberLoginParam
        {
            rcode = code,
            uid = DeviceInfo.UniqueID,
            ip = SaveManager.GetString(ZDefine.KEY_IP),
            platform = _PlatformString(),
        };
        NetMemberLoginAck ack = await LoginServer.Answer(
            server.Client.MemberLogin(new NetMemberLogin(ProtocolVer, 0, ToJson(param))), restarted);
        param.rcode = "";
        if (ack.Succeed())
            Log($"Member Login: {ack.Result.ResponseCode} Json: {ToJson(param)}");
        return ack;
    }

    private void ReadMemberLogin(string json)
    {
        JsonNode answer = JsonNode.Parse(json) ?? throw new InvalidDataException("the login server's answer is empty");
        Core.Log.Info(answer.ToJsonString());
        string url = answer["lobbyurl"]?.GetValue<string>() ?? throw new InvalidDataException("the login server named no lobby server");
        _ = new Uri(url);
        _lobbyURL = url;
        SystemForbidden = answer["SystemForbidden"];
    }

    private async Task<NetLoginAck> ConnectLobbyServer(CancellationToken restarted)
    {
        while (true)
        {
            LeaveLobby();
            string extraData = ToJson(new LoginExtraData
            {
                platform = _PlatformString(),
                ip = SaveManager.GetString(ZDefine.KEY_IP),
                countryCode = SaveManager.GetString(ZDefine.KEY_COUNTRYCODE),
                NotificationToken = QVFirebase.Instance?.notificationToken ?? "",
                device = DeviceInfo.Model,
                osVersion = DeviceInfo.OperatingSystem,
                language = SaveManager.GetString(Defines.SAVE_SELECTED_LANGUAGE),
                SystemCheckNumber = ZentorDocument.Instance!.GameConfigs.SystemCheckNumber,
                bundleVersion = Engine.Device.Version,
                ClientNumber = _number,
                AnswersHeard = _answersHeard,
                SocialToken = SocialToken,
            });

            string doing = "lobby channel";
            NetLoginAck ack;
            try
            {
                _lobbyChannel = new Channel(_lobbyURL);
                _lobbyClient = new ZentorClient(_lobbyChannel);
                Log($"Connecting to Lobby: {_lobbyURL}");
                await Connect(_lobbyChannel, _lobbyURL, restarted);
                if (_lobbyChannel.IsToHere && !_isLoginHere)
                    throw new IOException("a server elsewhere may not send the game to programs that trust the player's own machine");
                _lobbyClient.ParseError += ParseException;

                doing = "lobby server";
                string socialID = QvSocialAuth.Authenticated ? QvSocialAuth.ActiveIdentification?.UserID ?? "" : "";
                ack = await _lobbyClient.GameLogin(
                    new NetLogin(GetHeader(extraData), DeviceCode.Value, DeviceInfo.UniqueID, socialID, false)).WaitAsync(restarted);
            }
            catch (Exception error) when (!restarted.IsCancellationRequested)
            {
                Core.Log.Error($"[ZClient] Error when connect to {doing}: {error}");
                await ShowConnectionFailure(restarted);
                await ConnectLoginServer(restarted); // servers that were started anew have another lobby
                continue;
            }

            Log($"Game Login: {ack.Result.ResponseCode}");
            if (ack.Succeed())
            {
                _AccountID = ack.AccId;
                ack = ack with { ShowID = ZDataCache.MakePlain(ack.ShowID) };
                new ZentorLoginLobbySucceedEventArgs(ack.ShowID).SendEvent();
                return ack;
            }

            await ParseLoginError(ack, restarted);
            if (ack.Result.ResponseCode == RESULT.ERROR_MEMBER_LOGIN_RCODE_FAIL)
                await ConnectLoginServer(restarted); // the account has moved to another device, and only the login server gives a new code
        }
    }

    private static void ParseException(int eventId, Exception error) => Log(LogLevel.Error, $"EventID: {eventId}, Exception: {error}");

    private static Task ShowConnectionFailure(CancellationToken restarted) =>
        ShowError(LocalizationManager.Get(ZDefine.LOCALIZATION_NETWORK_ERROR_CAN_NOT_CONNECT), restarted);

    /// <summary>Connects with a time limit. Without it, an address that doesn't answer would block the player for minutes.</summary>
    private static async Task Connect(Channel channel, string address, CancellationToken restarted)
    {
        await channel.ConnectAsync(RecvTimeout, SendTimeout).WaitAsync(SendTimeout, restarted);
        if (!channel.Connected)
        {
            // Not an exception: the first request fails then, and that tells the player.
            Log(LogLevel.Error, $"Connect to {address} fail!!");
        }
    }

    private static long NewNumber() => Random.Shared.NextInt64(1, 1L << 53); // the largest whole number that JSON holds exactly

    private static string ToJson<T>(T value) => JsonSerializer.Serialize(value, _json);

    private static T FromJson<T>(string json) =>
        JsonSerializer.Deserialize<T>(json, _json) ?? throw new JsonException("null in place of an object");

    /// <summary>A short connection to the login server.</summary>
    private sealed class LoginServer : IDisposable
    {
        private readonly Channel _channel;

        private LoginServer(Channel channel)
        {
            _channel = channel;
            Client = new ZentorLoginClient(channel);
        }

        public ZentorLoginClient Client { get; }

        public bool IsHere => _channel.IsToHere;

        public static async Task<LoginServer> Connect(CancellationToken restarted)
        {
            string address = Settings.Hosts.LoginUrl;
            var server = new LoginServer(new Channel(address));
            Log($"Connecting to Login: {address}");
            try
            {
                await ZClient.Connect(server._channel, address, restarted);
                return server;
            }
            catch
            {
                server.Dispose();
                throw;
            }
        }

        /// <summary>
        /// Waits for an answer, with a time limit for remote servers. Local servers have none, because they can be slow at their first
        /// start.
        /// </summary>
        public static Task<T> Answer<T>(Task<T> call, CancellationToken restarted) =>
            call.WaitAsync(Settings.Hosts.RunHere ? Timeout.InfiniteTimeSpan : RecvTimeout, restarted);

        public void Dispose()
        {
            _channel.Dispose();
            Client.Dispose();
        }
    }
}
