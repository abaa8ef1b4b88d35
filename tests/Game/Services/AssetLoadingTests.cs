/*
 * Checks how assets are found by path, by bundle and by id in three small bundles that a
 * ContentFixture writes to a temporary folder. The fixture has to be there before
 * AssetBundleLoader.Initialize, because it tells Device where the folders are; field initializers
 * run before the constructor body, which gives that order. The loader is static, so Dispose
 * unloads its bundles before the folder with their files is deleted.
 */
namespace Zentor.Game.Tests;

public sealed class AssetLoadingTests : IDisposable
{
    private readonly World _world = new();
    private readonly ContentFixture _content = new("default", "ui", "ui/deep");

    public AssetLoadingTests() => AssetBundleLoader.Initialize();

    public void Dispose()
    {
        AssetBundleLoader.UnloadAll(true);
        _content.Dispose();
        _world.Dispose();
    }

    /// <summary>
    /// The text under "name" is its bundle's own name, so the expected value tells which bundle
    /// answered: "ui/deep/name" has to come from "ui/deep" and not from "ui". "ui/only" lies in the
    /// built-in file and in no bundle.
    /// </summary>
    [Theory]
    [InlineData("name", "default")]
    [InlineData("ui/name", "ui")]
    [InlineData("ui/deep/name", "ui/deep")]
    [InlineData("ui/only", "built in")]
    [InlineData("ui/", null)]
    [InlineData("/name", null)]
    [InlineData("nowhere/name", null)]
    [InlineData("", null)]
    public void Paths_name_bundle_and_asset(string path, string? expected)
    {
        Assert.Equal(expected, ResourceTools.Get<TextAsset>(path)?.Text);
        Assert.Equal(expected, _world.Run(ResourceTools.GetAsync<TextAsset>(path))?.Text);
        Assert.Equal(expected, new BundleAssets().Find(typeof(TextAsset), path) is TextAsset asset ? asset.Text : null);
        Assert.Null(ResourceTools.Get<Sprite>(path));
    }

    [Fact]
    public void Bundles_that_need_each_other_are_loaded_once_and_together()
    {
        // The fixture writes no such needs, so the circle is made here, in the manifest that is in
        // use.
        BundleNeeds("default", "ui");
        BundleNeeds("ui", "default");
        // Ready with the next frame at the earliest.
        AssetBundleInfo info = _world.Within(() => AssetBundleLoader.LoadAssetBundleAsync("default"))!;
        Assert.Equal(AssetBundleLoadState.Loading, info.State);
        Assert.Null(AssetBundleLoader.LoadAssetBundle("default")); // no way to wait
        AssetBundleLoader.Unload(info, true); // no bundle is loaded yet: does nothing
        IAsyncOperation<TextAsset> one = ResourceBundle.LoadAsync<TextAsset>("name"), two = ResourceBundle.LoadAsync<TextAsset>("name");
        Assert.Same(_world.Run(one.ToAwaitable()), _world.Run(two.ToAwaitable()));
        // "ui" was never asked for by name, but has come along with "default".
        Assert.Equal(AssetBundleLoadState.Loaded, AssetBundleLoader.LoadAssetBundleAsync("ui")!.State);
    }

    [Fact]
    public void A_broken_bundle_gives_nothing_and_no_error()
    {
        BundleNeeds("ui/deep", "ui");
        File.WriteAllText(Path.Combine(AssetBundleLoader.PackageCachePath, _content.Package.Bundles["ui"].Hash), "no bundle");
        Assert.Null(_world.Run(ResourceBundle.LoadAsync<TextAsset>("ui/name").ToAwaitable()));
        Assert.Null(_world.Run(ResourceBundle.LoadAsync<TextAsset>("ui/deep/name").ToAwaitable())); // instead of waiting for ever
    }

    [Fact]
    public void Who_cannot_wait_gets_what_is_still_being_loaded()
    {
        // The load is still pending when Get asks for the same asset; both have to end with the
        // text.
        IAsyncOperation<TextAsset> load = ResourceBundle.LoadAsync<TextAsset>("ui/name");
        Assert.Equal("ui", ResourceTools.Get<TextAsset>("ui/name")?.Text);
        Assert.Equal("ui", _world.Run(load.ToAwaitable())?.Text);
    }

    [Fact]
    public void Templates_read_in_the_background_share_one_bundle()
    {
        // A race shows only now and then, hence fifty rounds, each from unloaded bundles so that
        // eight lookups compete for the first load.
        for (int i = 0; i < 50; i++)
        {
            AssetBundleLoader.UnloadAll(true);
            object?[] found = new object?[8];
            Parallel.For(0, found.Length, at => found[at] = new BundleAssets().Find(typeof(TextAsset), "ui/name"));
            Assert.All(found, asset => Assert.Same(found[0], asset));
            // Eight nulls would pass the comparison above as well.
            Assert.NotNull(found[0]);
        }
    }

    [Fact]
    public void Assets_are_found_by_their_id()
    {
        // The fixture's configuration names the asset "table" in "default". There "id-1" has the
        // bundle index 1, which is "ui".
        Addressables.Reload();
        Assert.Equal("ui", _world.Run(new AssetReferenceT<TextAsset> { AssetGUID = "id-1" }.LoadAsync().ToAwaitable())?.Text);
        // The id is known but leads to a text, not a sprite: null, and no error.
        Assert.Null(_world.Run(new AssetReferenceSprite { AssetGUID = "id-1" }.LoadAsync().ToAwaitable()));
        Assert.Empty(_world.Errors);
        Assert.Null(_world.Run(new AssetReferenceSprite().LoadAsync().ToAwaitable()));
        Assert.Null(_world.Run(new AssetReferenceSprite { AssetGUID = "id-2" }.LoadAsync().ToAwaitable())); // points past the bundles
        Assert.Equal(
            [
                "[Addressables] Unable to find guid [](Zentor.Engine.Sprite)",
                "[Addressables] Unable to find guid [id-2](Zentor.Engine.Sprite)",
            ],
            _world.Errors);
    }

    private static void BundleNeeds(string name, string needed)
    {
        // Works only after Initialize, and only for names that the package has.
        var details = BundleManifestUtility.PackageManifest!.Bundles[name];
        if (!details.Dependencies.Contains(needed))
            details.Dependencies.Add(needed);
    }
}
