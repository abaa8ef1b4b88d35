namespace Zentor.Game.App;

/// <summary>Asks the content server that the settings name.</summary>
public static class ZContentPipeline
{
    public static string GetUrl(ServerConfiguration conf) => BundleManifestUtility.BuildURL(conf.Hosts.BundleUrl, conf.Hosts.VersionSuffix);

    /// <summary>What must be downloaded. Throws when the server can't say.</summary>
    public static async Task<RespositoryPullInfo> GetPullInfoAsync() =>
        (await AssetBundleLoader.PullInfoFromURL(GetUrl(Configuration.ResolveConfiguration<ServerConfiguration>()!)))!;
}
