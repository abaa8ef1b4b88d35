using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Networking;

namespace Zentor.Game.Client;

/// <summary>
/// The client for login server and lobby server. The login server creates the device code and gives the lobby's address; the lobby answers
/// all other requests. Only for the main thread.
/// </summary>
/// <remarks>Each family of requests has a file of its own. ZClient.Requests.cs contains how requests are sent.</remarks>
public sealed partial class ZClient : IMonoSingleton<ZClient>
{
    /// <summary>Version of the protocol between client and servers.</summary>
    public static ushort ProtocolVer = 103;

    // Time limits for connecting and sending. The second also limits answers of remote login servers. Answers of the lobby have no limit:
    // they end with the connection.
    public static TimeSpan SendTimeout = TimeSpan.FromSeconds(5);
    public static TimeSpan RecvTimeout = TimeSpan.FromSeconds(5);

    private static long _AccountID;

    private Channel? _lobbyChannel;
    private ZentorClient? _lobbyClient;
    private CancellationTokenSource _restarted = new();

    /// <summary>The player's account; null until <see cref="GetPlayerInfo"/> has loaded it.</summary>
    public static Account? Account { get; set; }

    /// <summary>True when both logins have succeeded and the connection wasn't lost since.</summary>
    public bool Connected => _connected;

    /// <summary>Seconds by which the server's clock is ahead of this machine's.</summary>
    public long TimeStampDiff => (long)Math.Round(_timeStampDiff ?? 0);

    /// <summary>
    /// The server's time now, in whole seconds since 1970 UTC, rounded down like its own: no wait ends here before the servers agree.
    /// </summary>
    public long ServerTime => (long)Math.Floor(Now() + (_timeStampDiff ?? 0));

    /// <summary>The current client of the lobby. A new login replaces it, so don't keep it between two attempts.</summary>
    private ZentorClient Lobby => _lobbyClient ?? throw new InvalidOperationException("nobody has logged in to the lobby");

    /// <summary>
    /// Logs out. Waiting requests, their message boxes and a running login are cancelled, and later requests until the next
    /// <see cref="Reconnect"/>.
    /// </summary>
    public void Restart()
    {
        CancellationTokenSource ended = _restarted;
        _restarted = new CancellationTokenSource();
        _login = null;
        _recovery = null;
        _connected = false;
        _retry = 0;
        _AccountID = 0;
        _underWay.Clear();
        ended.Cancel();

        Account?.UnregisterAllEvent();
        Account = null;
        LeaveLobby();
        // A new run: the server must not take the next requests for repeated ones.
        _number = NewNumber();
        _answersHeard = 0;
    }

    protected override void Init() => Configuration.ResolveConfiguration<ServerConfiguration>();

    // Saves changed preferences. While a slider is held it waits, so that a volume isn't saved in every frame.
    protected override void OnUpdate()
    {
        if (!UISlider.IsAnyHeld)
            SaveManager.Save();
    }

    protected override void Finish() => Restart();

    private static ServerConfiguration Settings =>
        Configuration.ResolveConfiguration<ServerConfiguration>()
        ?? throw new InvalidDataException("The program has no ServerConfiguration");

    private static NetHeader GetHeader(string jsonString = "") => new(ProtocolVer, 0, jsonString);

    /// <summary>The servers know this platform, but none for desktops.</summary>
    private static string _PlatformString() => "android";

    private static void Log(LogLevel level, string text)
    {
        text = $"[ZClient] {text}";
        switch (level)
        {
            case LogLevel.Error: Core.Log.Error(text); break;
            case LogLevel.Warning: Core.Log.Warning(text); break;
            default: Core.Log.Info(text); break;
        }
    }

    private static void Log(string text) => Log(LogLevel.Info, text);

    /// <summary>This device's time in seconds since 1970 UTC.</summary>
    private static double Now() => (DateTime.UtcNow - DateTime.UnixEpoch).TotalSeconds;

    /// <summary>
    /// Learns from an answer how far the server's clock is ahead. The server's time in it is rounded down and as old as the way back,
    /// so each answer gives a little less than the truth, and the largest difference is the nearest.
    /// </summary>
    /// <param name="took">Seconds for which the answer was awaited. Below what they explain, a clock was set.</param>
    private void CompareClocks(long serverTime, double took)
    {
        double ahead = serverTime - Now();
        if (_timeStampDiff is not { } known || ahead > known || ahead < known - 1 - took)
            _timeStampDiff = ahead;
    }

    private void LeaveLobby()
    {
        if (_lobbyClient is { AnswersHeard: > 0 and var heard })
            _answersHeard = heard;
        _lobbyClient?.Dispose();
        _lobbyClient = null;
        _lobbyChannel?.Dispose();
        _lobbyChannel = null;
    }
}
