using System.Net;
using Quorvane.AssetBundles.Protobuf;
using Zentor.Design;

namespace Zentor.Server;

/// <summary>How the servers on this machine are started.</summary>
public sealed record ServerSettings
{
    /// <summary>Where the players' state lies. Made when absent; only its owner can read it.</summary>
    public required string Folder { get; init; }

    /// <summary>The rows that all rules go by. The servers' own: the client replaces its document when it restarts.</summary>
    public required AllDataSheet Design { get; init; }

    /// <summary>The content server's manifest; without it there is no content server.</summary>
    public BundleManifest? Manifest { get; init; }

    /// <summary>The folder with the manifest's bundles.</summary>
    public string Assets { get; init; } = "";

    /// <summary>
    /// Address on which the servers listen and which they tell clients. The default is reached only from this machine.
    /// </summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>0 for any port that is free, here and below.</summary>
    public int LoginPort { get; init; }

    public int LobbyPort { get; init; }

    public int ContentPort { get; init; }

    /// <summary>Tutorial step of a new account: 0 for the first flight, 10000 for a finished tutorial.</summary>
    public int FirstTutorialStep { get; init; } = ZDefine.GUIDE_FINISHED_STEP;

    /// <summary>Four characters that scramble the data of an account transfer. Clients use the same.</summary>
    public string TransferKey { get; init; } = "Zntr";

    /// <summary>Most bytes of player information in one answer. The rest comes in further answers.</summary>
    public int PlayerInfoPart { get; init; } = 60_000;

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Makes the same requests bring the same draws each time, for tests.</summary>
    public int? Seed { get; init; }

    /// <summary>
    /// The program's age: an earlier time means that the computer has lost the time. A constant, since a file's date may come
    /// from a wrong clock. Raise it with each release; tests with an earlier clock set it.
    /// </summary>
    public DateTimeOffset Built { get; init; } = new(2026, 12, 25, 0, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// Checks a sign-in elsewhere: gets its id and the JSON in the request's head, and returns whether the player owns the id.
    /// The game puts the token of its sign-in service there, as "SocialToken". Without this check no id counts, since any client
    /// could name another player's.
    /// </summary>
    public Func<string, string, bool>? ProvesSocialID { get; init; }
}
