using Zentor.Game.Services;

namespace Zentor.Game.App;

/// <summary>Where the servers are. Without hosts of their own the program fills in those that it starts itself.</summary>
public sealed class ServerConfiguration : ConfigurationAsset
{
    public ServerHostsConfiguration Hosts = new();
}

public sealed class ServerHostsConfiguration
{
    /// <summary>"tcp://127.0.0.1:9000"; the login server tells where the lobby is.</summary>
    public string LoginUrl = "";

    /// <summary>"http://127.0.0.1:9001", without a "/" at the end.</summary>
    public string BundleUrl = "";

    /// <summary>Follows the version in the content's address.</summary>
    public string VersionSuffix = "";

    public string AnnounceUrl = "";

    public string ActivityAdUrl = "";

    public bool DDNALiveMode = false;
}
