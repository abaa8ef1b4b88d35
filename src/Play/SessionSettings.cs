namespace Zentor.Play;

/// <summary>How the game is started. The defaults are those of `./play`: the player's own data, servers on this machine.</summary>
public sealed record SessionSettings
{
    /// <summary>Size of the window in pixels; 0 for as large as the monitor allows.</summary>
    public int Width { get; init; }

    public int Height { get; init; }

    /// <summary>"en_us", "zh_cn" or "zh_tw"; null for the one that the player chose.</summary>
    public string? Language { get; init; }

    /// <summary>Leaves the sound card alone: a film takes the sound.</summary>
    public bool IsSilent { get; init; }

    /// <summary>Where preferences, downloads and the local servers' players lie; null for the player's own folder.</summary>
    public string? Data { get; init; }

    /// <summary>
    /// A login server elsewhere: "tcp://host:port". Null for the one in the content's configuration, or else this machine's.
    /// </summary>
    public string? LoginUrl { get; init; }

    /// <summary>A content server elsewhere: "http://host:port".</summary>
    public string? ContentUrl { get; init; }

    /// <summary>The tutorial step of a new account: 0 for the first flight, 10000 for the lobby.</summary>
    public int FirstTutorialStep { get; init; }

    /// <summary>The clock of this machine's servers.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>The hour in UTC at which a day of the game begins on the servers of this machine; null for the content's own.</summary>
    public int? DayBegins { get; init; }

    /// <summary>
    /// The hour in UTC at which it is four in the morning here.
    /// The days of the game begin then, so that none ends while the player is up in the evening.
    /// </summary>
    public static int Night => ((int)Math.Floor(4 - DateTimeOffset.Now.Offset.TotalHours) + 24) % 24;

    /// <summary>
    /// Gets the address of this machine's lobby and returns the one to which the
    /// client connects. Tests and tools put a proxy in between.
    /// </summary>
    public Func<string, string>? LobbyProxy { get; init; }

    /// <summary>Reads "--data DIR --login tcp://HOST:PORT --content http://HOST:PORT". Null for other arguments.</summary>
    public static SessionSettings? Parse(ReadOnlySpan<string> arguments)
    {
        var settings = new SessionSettings();
        for (; arguments.Length >= 2; arguments = arguments[2..])
        {
            string value = arguments[1];
            if (arguments[0] == "--data" && value.Length > 0)
                settings = settings with { Data = Path.GetFullPath(value) };
            else if (arguments[0] == "--login" && IsAddress(value, "tcp"))
                settings = settings with { LoginUrl = value };
            else if (arguments[0] == "--content" && IsAddress(value, "http", "https"))
                settings = settings with { ContentUrl = value.TrimEnd('/') };
            else
                return null;
        }

        return arguments.Length == 0 ? settings : null;

        static bool IsAddress(string value, params ReadOnlySpan<string> schemes) =>
            Uri.TryCreate(value, UriKind.Absolute, out Uri? address) && schemes.Contains(address.Scheme) && address.Port > 0;
    }
}
