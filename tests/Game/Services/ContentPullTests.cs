using Quorvane.AssetBundles.Protobuf;
using Zentor.Server.Content;

namespace Zentor.Game.Tests;

public sealed class ContentPullTests : IDisposable
{
    private readonly World _world = new();
    private readonly ContentFixture _content = new("default", "ui");

    public void Dispose()
    {
        _content.Dispose();
        _world.Dispose();
    }

    private static string UrlOf(string address) => BundleManifestUtility.BuildURL(address, "b");

    private RespositoryPullInfo Ask(string address) => _world.Run(AssetBundleLoader.PullInfoFromURL(UrlOf(address)).ToAwaitable())!;

    private Exception? Pull(string address)
    {
        try
        {
            _world.Run(AssetBundleLoader.Pull(Ask(address)).ToAwaitable());
            return null;
        }
        catch (Exception error) when (error is AssetBundleLoaderException)
        {
            return error;
        }
    }

    private void ExpectAll()
    {
        AssetBundleLoader.Initialize();
        foreach ((string name, BundleDetails details) in _content.Remote.Bundles)
        {
            Assert.Equal(name, ResourceBundle.Load<TextAsset>($"{name}/name")?.Text);
            if (!_content.Package.Bundles.ContainsKey(name))
                Assert.Equal(File.ReadAllBytes(Path.Combine(_content.ServerAssets, details.Hash)), File.ReadAllBytes(Path.Combine(AssetBundleLoader.CachePath, details.Hash)));
        }

        AssetBundleLoader.UnloadAll(true);
    }

    [Fact]
    public void A_download_that_breaks_off_anywhere_ends_whole()
    {
        for (int i = 1; i <= 5; i++)
            _content.AddRemote($"more/{i}", i * 150_000);
        using var server = new ContentServer(_content.Remote, _content.ServerAssets);
        using var proxy = new BreakingProxy(server.Address);
        AssetBundleLoader.Initialize();

        var random = new Random(5);
        int broken = 0, resumed = 0;
        proxy.Left = 0;
        while (Pull(proxy.Address) != null)
        {
            Assert.True(++broken < 100, "it gets nowhere");
            resumed += Directory.GetFiles(AssetBundleLoader.CachePath, "*.tmp").Length;
            proxy.Left = random.Next(20_000, 400_000);
        }

        Assert.True(broken > 3 && resumed > 2, $"broken {broken} times, resumed {resumed} times");
        ExpectAll();
        Assert.Equal(0, Ask(server.Address).totalSize);
    }
}
