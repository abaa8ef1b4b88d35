namespace Zentor.Game.App;

/// <summary>Addresses of the servers. Hosts that are empty are filled in by the program with those of its own servers.</summary>
public sealed class ServerConfiguration : ConfigurationAsset
{
    public ServerHostsConfiguration Hosts = new();

    /// <summary>
    /// Key of four characters that scrambles the messages when an account is moved. All clients and servers have the same.
    /// </summary>
    public string TransferKey = "";

    /// <summary>Address where players get a newer version. Without it they are only told that there is one.</summary>
    public string StoreUrl = "";

    /// <summary>Web page where players report problems. Without it the settings don't offer it.</summary>
    public string ProblemReturnUrl = "";

    /// <summary>Address of a service that returns the player's public address and country. Empty: none is asked.</summary>
    public string GeolocationUrl = "";

    public string GeolocationKey = "";
}

public sealed class ServerHostsConfiguration
{
    /// <summary>Address of the login server, as "tcp://127.0.0.1:9000". It gives the lobby's address.</summary>
    public string LoginUrl = "";

    /// <summary>True when the program runs the servers itself, so that nobody plays there from another machine.</summary>
    public bool RunHere;

    /// <summary>Address of a login server that the player has chosen for this start; empty for the game's own servers.</summary>
    public string Visited = "";

    /// <summary>Address of the content server, as "http://127.0.0.1:9001", without a "/" at the end.</summary>
    public string BundleUrl = "";

    /// <summary>Added to the version in the content's address.</summary>
    public string VersionSuffix = "";

    public string AnnounceUrl = "";

    public string ActivityAdUrl = "";

    public bool DDNALiveMode = false;
}
