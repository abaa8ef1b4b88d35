namespace Zentor.Game.App;

/// <summary>Where the servers are. Without hosts of their own the program fills in those that it starts itself.</summary>
public sealed class ServerConfiguration : ConfigurationAsset
{
    public ServerHostsConfiguration Hosts = new();

    /// <summary>Four characters that scramble what is said when an account moves. All clients and servers have the same.</summary>
    public string TransferKey = "";

    /// <summary>Where players get a newer version. Without it they are only told that there is one.</summary>
    public string StoreUrl = "";

    /// <summary>A service that tells the player's public address and country. Without it nobody is asked.</summary>
    public string GeolocationUrl = "";

    public string GeolocationKey = "";
}

public sealed class ServerHostsConfiguration
{
    /// <summary>"tcp://127.0.0.1:9000"; the login server tells where the lobby is.</summary>
    public string LoginUrl = "";

    /// <summary>Whether the program runs the players' servers itself: nobody plays there from another machine.</summary>
    public bool RunHere;

    /// <summary>The login server's address when the player has named it for this start; empty for the game's own servers.</summary>
    public string Visited = "";

    /// <summary>"http://127.0.0.1:9001", without a "/" at the end.</summary>
    public string BundleUrl = "";

    /// <summary>Follows the version in the content's address.</summary>
    public string VersionSuffix = "";

    public string AnnounceUrl = "";

    public string ActivityAdUrl = "";

    public bool DDNALiveMode = false;
}
