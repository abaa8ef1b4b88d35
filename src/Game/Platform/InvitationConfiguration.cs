namespace Zentor.Game.Platform;

/// <summary>Settings for invitations. While one that is needed is empty, there are no invitations.</summary>
public sealed class InvitationConfiguration : ConfigurationAsset
{
    /// <summary>Host of the page that an invitation leads to. Links to other hosts are ignored.</summary>
    public string invitationHost = "";

    /// <summary>"https://…": service that leads each device to its shop.</summary>
    public string firebaseAppDomain = "";

    public string androidPackegeName = "";
    public string iosBundleId = "";
    public string iosAppStoreId = "";
    public string socialMediaImageUrl = "";
    public long socialMediaTitleStringId;

    /// <summary>Page for desktop browsers. Optional.</summary>
    public string desktopForwardUrl = "";

    /// <summary>"https://…": service that shortens links. Optional, like its key.</summary>
    public string shortLinkService = "";
    public string firebaseApiKey = "";

    // Secrets for the checksum of invitations, so that players can't invent any.
    public string hashPrefix = "";
    public string hashSuffix = "";
}
