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

    /// <summary>What the content server offers; without it there is none.</summary>
    public BundleManifest? Manifest { get; init; }

    /// <summary>The folder with the manifest's bundles.</summary>
    public string Assets { get; init; } = "";

    /// <summary>Where they listen, and what they tell clients: by itself only programs on this machine reach them.</summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>0 for any port that is free, here and below.</summary>
    public int LoginPort { get; init; }

    public int LobbyPort { get; init; }

    public int ContentPort { get; init; }

    /// <summary>What a new account begins with: 0 for the first flight, 10000 for a finished tutorial.</summary>
    public int FirstTutorialStep { get; init; } = ZDefine.GUIDE_FINISHED_STEP;

    /// <summary>Four characters that scramble what an account transfer sends. Clients have the same.</summary>
    public string TransferKey { get; init; } = "Zntr";

    /// <summary>The most bytes of player information in one answer. What is more comes in further answers.</summary>
    public int PlayerInfoPart { get; init; } = 60_000;

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>
    /// The program is no older: a clock that shows less has lost the time. Written down, as a file's date is only what some clock has
    /// shown. Raise it with a release, and set it for clocks of one's own that begin earlier.
    /// </summary>
    public DateTimeOffset Built { get; init; } = new(2026, 12, 25, 0, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// Whether a player is who a sign-in elsewhere says, by its id and the JSON in the head of the request. Without it no such id
    /// counts: everybody could name somebody else's.
    /// </summary>
    public Func<string, string, bool>? ProvesSocialID { get; init; }
}
