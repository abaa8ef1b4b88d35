namespace Zentor.Game.App;

/// <summary>Asks the configured content server for downloads.</summary>
public static class ZContentPipeline
{
    public static string GetUrl(ServerConfiguration conf) => BundleManifestUtility.BuildURL(conf.Hosts.BundleUrl, conf.Hosts.VersionSuffix);

    /// <summary>Returns what must be downloaded. Throws when the server can't be asked.</summary>
    public static async Task<RespositoryPullInfo> GetPullInfoAsync() =>
        (await AssetBundleLoader.PullInfoFromURL(GetUrl(Configuration.ResolveConfiguration<ServerConfiguration>()!)))!;
}
