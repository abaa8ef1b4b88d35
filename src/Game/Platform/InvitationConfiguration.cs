namespace Zentor.Game.Platform;

/// <summary>What invitations are made of. As long as anything needed is missing there are none.</summary>
public sealed class InvitationConfiguration : ConfigurationAsset
{
    /// <summary>The page that an invitation leads to; links to other hosts are none.</summary>
    public string invitationHost = "";

    /// <summary>"https://…": the service that leads each device to the right shop.</summary>
    public string firebaseAppDomain = "";

    public string androidPackegeName = "";
    public string iosBundleId = "";
    public string iosAppStoreId = "";
    public string socialMediaImageUrl = "";
    public long socialMediaTitleStringId;

    /// <summary>Where a desktop browser goes instead. Optional.</summary>
    public string desktopForwardUrl = "";

    /// <summary>"https://…": makes links short. Optional, like its key.</summary>
    public string shortLinkService = "";
    public string firebaseApiKey = "";

    // Known to whoever makes or checks invitations, so that nobody else makes up any.
    public string hashPrefix = "";
    public string hashSuffix = "";
}
