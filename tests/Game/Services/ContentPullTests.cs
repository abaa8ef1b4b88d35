/*
 * Checks that the client ends up with the server's content, or at least with a working package,
 * after broken connections, damaged files, false answers and bad manifests. A test adds bundles to
 * the fixture's Remote, serves them with a ContentServer and calls Pull, which asks for the pull
 * info and then downloads. What was pulled comes into use with the next
 * AssetBundleLoader.Initialize or TryReload, so one of them has to run before new bundles are
 * read. ExpectAll does that and compares the outcome with Remote.
 */
using Google.Protobuf;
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

    /// <summary>
    /// A bundle's hash can be appended to the result to get the address of its file.
    /// </summary>
    private static string UrlOf(string address) => BundleManifestUtility.BuildURL(address, "b");

    private RespositoryPullInfo Ask(string address) => _world.Run(AssetBundleLoader.PullInfoFromURL(UrlOf(address)).ToAwaitable())!;

    /// <summary>
    /// Returns the loader's error, or null for success, so that tests can repeat a pull or look at
    /// what went wrong. Asking is part of the try, so a failure before the download counts too;
    /// errors of other types still fail the test.
    /// </summary>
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

    /// <summary>
    /// Goes by Remote as it is at the time of the call. Bundles that the package has too need not
    /// be in the cache, so only the others are compared with the server's files, byte for byte.
    /// </summary>
    private void ExpectAll()
    {
        AssetBundleLoader.Initialize();
        foreach ((string name, BundleDetails details) in _content.Remote.Bundles)
        {
            Assert.Equal(name, ResourceBundle.Load<TextAsset>($"{name}/name")?.Text);
            if (!_content.Package.Bundles.ContainsKey(name))
                Assert.Equal(File.ReadAllBytes(Path.Combine(_content.ServerAssets, details.Hash)),
                    File.ReadAllBytes(Path.Combine(AssetBundleLoader.CachePath, details.Hash)));
        }

        // Leaves no bundle in use, so that a test can go on with another manifest.
        AssetBundleLoader.UnloadAll(true);
    }

    [Fact]
    public void A_download_that_breaks_off_anywhere_ends_whole()
    {
        // The noise grows from 150,000 to 750,000 bytes, 2,250,000 in all. A pull gets less than
        // 400,000, so more than five are needed after the first.
        for (int i = 1; i <= 5; i++)
            _content.AddRemote($"more/{i}", i * 150_000);
        using var server = new ContentServer(_content.Remote, _content.ServerAssets);
        using var proxy = new BreakingProxy(server.Address);
        AssetBundleLoader.Initialize();

        var random = new Random(5);
        int broken = 0, resumed = 0;
        // The first pull breaks off before a single byte of an answer.
        proxy.Left = 0;
        while (Pull(proxy.Address) != null)
        {
            Assert.True(++broken < 100, "it gets nowhere");
            // Counts the partial files that a broken pull leaves for the next one.
            resumed += Directory.GetFiles(AssetBundleLoader.CachePath, "*.tmp").Length;
            proxy.Left = random.Next(20_000, 400_000);
        }

        Assert.True(broken > 3 && resumed > 2, $"broken {broken} times, resumed {resumed} times");
        ExpectAll();
        // Asked once more, past the proxy, the server has nothing left to fetch.
        Assert.Equal(0, Ask(server.Address).totalSize);
    }

    [Fact]
    public void An_update_that_only_lacks_an_empty_bundle_is_taken_over_once()
    {
        byte[] nothing = [];
        File.WriteAllBytes(Path.Combine(_content.ServerAssets, "nothing"), nothing);
        // SizeBytes stays 0, so there is nothing to download and totalSize can't show that the
        // manifests differ; reloadRequired has to.
        _content.Remote.Bundles["empty"] = new BundleDetails
        {
            Hash = "nothing", CheckCode = Convert.ToBase64String(System.Security.Cryptography.SHA256.HashData(nothing)),
        };
        using var server = new ContentServer(_content.Remote, _content.ServerAssets);
        AssetBundleLoader.Initialize();
        // Asking is enough here: without a pull, the next Initialize has to take the new manifest
        // over.
        Assert.True(Ask(server.Address).reloadRequired);
        AssetBundleLoader.Initialize(); // the restart
        Assert.False(Ask(server.Address) is { reloadRequired: true } or { totalSize: > 0 });
    }

    [Fact]
    public void A_visited_server_is_only_asked_whether_it_has_the_same()
    {
        using var same = new ContentServer(_content.Package, _content.ServerAssets);
        _content.AddRemote("more");
        using var other = new ContentServer(_content.Remote, _content.ServerAssets);
        AssetBundleLoader.Initialize();
        // While visiting, a server with the same bundles passes, and one with a bundle more is
        // answered with status 410 instead of a download. The flag is static, so it is taken back
        // below.
        AssetBundleLoader.IsVisiting = true;
        Assert.Null(Pull(same.Address));
        Assert.Equal((int)System.Net.HttpStatusCode.Gone, Assert.IsType<AssetBundleLoaderException>(Pull(other.Address)).Status);
        AssetBundleLoader.IsVisiting = false;
        // Neither of the two pulls may leave anything behind.
        Assert.Empty(Directory.EnumerateFiles(AssetBundleLoader.CachePath));
    }

    [Fact]
    public void A_file_of_a_content_server_tells_its_length()
    {
        BundleDetails more = _content.AddRemote("more", 1000);
        using var server = new ContentServer(_content.Remote, _content.ServerAssets);
        ContentLengthOperation length = AssetBundleLoader.GetContentLength(UrlOf(server.Address) + more.Hash)!;
        _world.Run(length.ToAwaitable());
        Assert.Equal((int)more.SizeBytes, length.contentLength);
    }

    [Fact]
    public void A_download_that_gets_damaged_later_is_fetched_anew()
    {
        string file = Path.Combine(AssetBundleLoader.CachePath, _content.AddRemote("more", 50_000).Hash);
        using var server = new ContentServer(_content.Remote, _content.ServerAssets);
        AssetBundleLoader.Initialize();
        Assert.Null(Pull(server.Address));
        // Overwrites the first 1000 bytes and keeps the length, so the file's size gives nothing
        // away. Repair is called for such damage.
        using (FileStream stream = File.OpenWrite(file))
            stream.Write(new byte[1000]);
        AssetBundleLoader.Initialize();
        AssetBundleLoader.Repair();
        Assert.Null(Pull(server.Address));
        ExpectAll();
    }

    [Fact]
    public void A_download_that_a_power_cut_has_emptied_is_fetched_anew()
    {
        string file = Path.Combine(AssetBundleLoader.CachePath, _content.AddRemote("more", 50_000).Hash);
        using var server = new ContentServer(_content.Remote, _content.ServerAssets);
        AssetBundleLoader.Initialize();
        Assert.Null(Pull(server.Address));
        // Unlike the damage above, a file with no bytes has to be noticed without Repair.
        File.WriteAllBytes(file, []);
        AssetBundleLoader.Initialize();
        Assert.Null(Pull(server.Address));
        ExpectAll();
    }

    [Theory]
    [InlineData("other bytes", "Bundle check failure")]
    [InlineData("more bytes", "Downloaded file size not matched")]
    [InlineData("fewer bytes", "Downloaded file size not matched")]
    [InlineData("no file", "Http error, responseCode: 404")]
    [InlineData("../escape", "cannot name a file")]
    [InlineData("manifest", "cannot name a file")]
    public void A_server_that_lies_is_found_out_and_the_next_pull_mends_it(string lie, string expected)
    {
        // This is the entry within Remote itself, so changing its hash below changes what the liar
        // serves. The copy keeps the truth, and so has to be made first.
        BundleDetails details = _content.AddRemote("more", 100_000);
        BundleManifest truth = _content.Remote.Clone();
        string file = Path.Combine(_content.ServerAssets, details.Hash);
        byte[] bytes = File.ReadAllBytes(file);
        switch (lie)
        {
            case "other bytes":
                // Turns the last byte's bits over: the length stays right and only the check code
                // can tell. The next two cases are one byte off in length.
                File.WriteAllBytes(file, [.. bytes[..^1], (byte)~bytes[^1]]);
                break;
            case "more bytes":
                File.WriteAllBytes(file, [.. bytes, 0]);
                break;
            case "fewer bytes":
                File.WriteAllBytes(file, bytes[..^1]);
                break;
            case "no file":
                File.Delete(file);
                break;
            // These hashes would be used as file names: "../escape" leads out of the folder, and
            // "manifest" is the name of the cache's own manifest.
            default:
                details.Hash = lie;
                break;
        }

        AssetBundleLoader.Initialize();
        using (var liar = new ContentServer(_content.Remote, _content.ServerAssets))
            Assert.Contains(expected, Pull(liar.Address)?.Message);
        AssetBundleLoader.Initialize();
        Assert.Equal("ui", ResourceBundle.Load<TextAsset>("ui/name")?.Text); // the game still starts

        // Puts the server's file right again, and Remote's hash too, since ExpectAll goes by
        // Remote and not by the copy.
        File.WriteAllBytes(file, bytes);
        details.Hash = truth.Bundles["more"].Hash;
        using var honest = new ContentServer(truth, _content.ServerAssets);
        Assert.Null(Pull(honest.Address));
        ExpectAll();
    }

    [Fact]
    public void A_new_manifest_is_taken_over_unless_it_changes_what_is_in_use()
    {
        AssetBundleLoader.Initialize();
        _content.AddRemote("more");
        using (var server = new ContentServer(_content.Remote, _content.ServerAssets))
            Assert.Null(Pull(server.Address));
        // The update only adds a bundle, so it can be taken over without a restart.
        Assert.True(AssetBundleLoader.TryReload());
        Assert.Equal("more", ResourceBundle.Load<TextAsset>("more/name")?.Text);

        File.WriteAllText(Path.Combine(AssetBundleLoader.CachePath, "left.tmp"), "");
        AssetBundleLoader.ClearUnusedCache();
        // The leftover is gone. In descending order "manifest" comes first, because a hash has
        // only digits and the letters a to f.
        Assert.Equal(["manifest", _content.Remote.Bundles["more"].Hash],
            Directory.GetFiles(AssetBundleLoader.CachePath).Select(Path.GetFileName).OrderDescending());

        // The new size gives "more" another hash while the old one is still loaded from above.
        // TryReload therefore refuses until everything is unloaded.
        _content.AddRemote("more", 10);
        using (var server = new ContentServer(_content.Remote, _content.ServerAssets))
            Assert.Null(Pull(server.Address));
        Assert.False(AssetBundleLoader.TryReload());
        AssetBundleLoader.UnloadAll(true);
        Assert.True(AssetBundleLoader.TryReload());
    }

    [Theory]
    [InlineData("damaged")]
    [InlineData("of another build")]
    [InlineData("without its files")]
    public void A_manifest_that_is_no_good_gives_way_to_the_package(string how)
    {
        // The manifest is put into the cache by hand before the first Initialize, as if an earlier
        // run had left it.
        string more = _content.AddRemote("more").Hash, file = Path.Combine(AssetBundleLoader.CachePath, "manifest");
        Directory.CreateDirectory(AssetBundleLoader.CachePath);
        // The bundle's file is supplied here, so that the build's id is the only thing wrong.
        if (how == "of another build")
        {
            _content.Remote.BuildGUID = "build-0";
            File.Copy(Path.Combine(_content.ServerAssets, more), Path.Combine(AssetBundleLoader.CachePath, more));
        }

        File.WriteAllBytes(file, how == "damaged" ? _content.Remote.ToByteArray()[..^3] : _content.Remote.ToByteArray());
        AssetBundleLoader.Initialize();
        // A refused manifest is deleted, and the package's bundles are used instead.
        Assert.False(File.Exists(file));
        Assert.Equal("ui", ResourceBundle.Load<TextAsset>("ui/name")?.Text);
    }
}
