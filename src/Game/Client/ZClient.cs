using Zentor.Core;
using Zentor.Engine;
using Zentor.Game.App;
using Zentor.Networking;

namespace Zentor.Game.Client;

/// <summary>
/// The game's one way to its servers. The login server gives the device its code and names the lobby server, which answers
/// everything else. Main thread only.
/// </summary>
/// <remarks>One file for each family of requests; how a request travels stands in ZClient.Requests.cs.</remarks>
public sealed partial class ZClient : IMonoSingleton<ZClient>
{
    /// <summary>What servers of this game speak.</summary>
    public static ushort ProtocolVer = 103;

    // Limits of the sockets, and the second one also of answers from a login server elsewhere. The lobby's are waited for until the connection ends.
    public static TimeSpan SendTimeout = TimeSpan.FromSeconds(5);
    public static TimeSpan RecvTimeout = TimeSpan.FromSeconds(5);

    private static long _AccountID;

    private Channel? _lobbyChannel;
    private ZentorClient? _lobbyClient;
    private CancellationTokenSource _restarted = new();

    /// <summary>The player's own account, once <see cref="GetPlayerInfo"/> has brought it.</summary>
    public static Account? Account { get; set; }

    /// <summary>Both logins have been made since the connection was last lost.</summary>
    public bool Connected => _connected;

    /// <summary>Seconds by which the server's clock is ahead of this machine's.</summary>
    public long TimeStampDiff => _timeStampDiff;

    /// <summary>The server's time now, in whole seconds since 1970 UTC.</summary>
    public long ServerTime => Now() + _timeStampDiff;

    /// <summary>The lobby's client of this moment: a reconnect replaces it, so each attempt asks anew.</summary>
    private ZentorClient Lobby => _lobbyClient ?? throw new InvalidOperationException("nobody has logged in to the lobby");

    /// <summary>Lets go of the login: requests that wait, boxes about them and a login under way all end here.</summary>
    public void Restart()
    {
        CancellationTokenSource ended = _restarted;
        _restarted = new CancellationTokenSource();
        (_login, _recovery) = (null, null);
        _underWay.Clear();
        ended.Cancel();

        Account?.UnregisterAllEvent();
        Account = null;
        LeaveLobby();
        (_number, _answersHeard) = (NewNumber(), 0); // nothing that was sent before is repeated
    }

    protected override void Init() => Configuration.ResolveConfiguration<ServerConfiguration>();

    // What anybody changed in the preferences reaches the disk here; a volume when the finger has let go of it.
    protected override void OnUpdate()
    {
        if (!UISlider.IsAnyHeld)
            SaveManager.Save();
    }

    protected override void Finish() => Restart();

    private static ServerConfiguration Settings =>
        Configuration.ResolveConfiguration<ServerConfiguration>() ?? throw new InvalidDataException("The program has no ServerConfiguration");

    private static NetHeader GetHeader(string jsonString = "") => new(ProtocolVer, 0, jsonString);

    /// <summary>The servers know this one; a desktop has no name of its own there.</summary>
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

    /// <summary>This machine's clock, to the nearest second.</summary>
    private static long Now() => (long)Math.Round((DateTime.UtcNow - DateTime.UnixEpoch).TotalSeconds, MidpointRounding.ToEven);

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
