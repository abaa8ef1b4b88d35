/*
 * Runs the whole content build on small sources in a scratch folder and checks what comes out: how
 * assets are named and bundled, that equal sources give equal files, and how damage and faults are
 * handled. A test writes sources, calls Build, which returns the faults it found, and then opens
 * the result or compares the names of the packed files. Those names change with a bundle's
 * content, so comparing them is enough to see which bundles were made differently.
 */
using Quorvane.AssetBundles.Protobuf;
using Zentor.Engine;

namespace Zentor.Content.Tests;

public sealed class ContentBuildTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test and each row of a theory, so none of them sees
    /// another's sources or cache.
    /// </summary>
    private readonly ScratchContent _content = new();

    public void Dispose() => _content.Dispose();

    [Fact]
    public void Sources_become_assets_that_are_found_by_their_folders()
    {
        // The picture is 40 by 20 but its path reaches down to 26, so 6 units lie below the box.
        // They must end up in Bleed and leave Size alone.
        _content.Write("sprites/kit/box.svg",
            """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 20" data-border="4 0 8 0"><path d="M0 0H40V26H0Z" fill="#FF0000"/></svg>""");
        _content.Write("atlases/atlas/Temp/RankIcon0.svg",
            """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><circle cx="4" cy="4" r="4"/></svg>""");
        _content.Write("text/a/b/words.txt", "hello");
        // The leading builtin folder isn't part of the name: the text is found below as
        // resource/misc/list, whereas a/b/words keeps its whole path.
        _content.Write("text/builtin/resource/misc/list.txt", "built in");
        Assert.Empty(_content.Build());

        using var assets = _content.Open();
        var box = (Sprite)assets.Find(typeof(Sprite), "kit/box")!;
        // The first and third numbers of data-border, 4 and 8, arrive as X and Z.
        Assert.Equal((40, 20, 4, 8), (box.Size.X, box.Size.Y, box.Border.X, box.Border.Z));
        Assert.True(box.Bleed.Y >= 6, "what lies below the box belongs to the sprite");
        (int x, int y) = ((int)box.Source.Centre.X, (int)box.Source.Centre.Y);
        // Four bytes a pixel in the order red, green, blue, alpha, rows without padding: pixel (x,
        // y) starts at (y * width + x) * 4.
        Assert.Equal([255, 0, 0, 255], box.Texture.Pixels!.AsSpan((y * box.Texture.Width + x) * 4, 4).ToArray());
        Assert.NotNull(((SpriteAtlas)assets.Find(typeof(SpriteAtlas), "atlas/Temp")!).Find("RankIcon0"));
        Assert.Equal("hello", ((TextAsset)assets.Find(typeof(TextAsset), "a/b/words")!).Text);
        Assert.Equal("built in", ((TextAsset)assets.Find(typeof(TextAsset), "resource/misc/list")!).Text);
    }

    [Fact]
    public void Pieces_of_windows_share_a_texture_and_an_icon_brings_no_others_along()
    {
        // The same picture four times over, so only the folder, kit or item, can decide whether
        // textures are shared.
        foreach (string name in (string[])["kit/a", "kit/b", "item/a", "item/b"])
            _content.Write($"sprites/{name}.svg",
                """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64"><path d="M0 0H64V64H0Z"/></svg>""");
        Assert.Empty(_content.Build());

        using var assets = _content.Open();
        Texture TextureOf(string name) => ((Sprite)assets.Find(typeof(Sprite), name)!).Texture;
        Assert.Same(TextureOf("kit/a"), TextureOf("kit/b"));
        Assert.NotSame(TextureOf("item/a"), TextureOf("item/b"));
    }

    [Fact]
    public void Same_sources_give_the_same_files_and_a_change_only_its_own_bundle()
    {
        _content.Write("text/one/a.txt", "1");
        // The text quotes the path of the other bundle's asset, and still its bundle must stay as
        // it is when that asset changes.
        _content.Write("text/two/b.txt", "2 \"one/a\"");
        Assert.Empty(_content.Build());
        string[] before = _content.Files;
        // Another cache name means an empty cache, so everything is made from the sources again
        // and not just copied.
        Assert.Empty(_content.Build(cache: "other"));
        Assert.Equal(before, _content.Files);

        _content.Write("text/one/a.txt", "changed");
        Assert.Empty(_content.Build());
        // Exactly one file name is new, and it belongs to the bundle named after the changed
        // text's first folder.
        Assert.Single(_content.Files.Except(before), file => Bundle.Open(Path.Combine(_content.Target, "assets", file))!.Name == "one");
        Assert.Equal(before.Length, _content.Files.Length); // the old one is gone
    }

    /// <summary>
    /// As another processor or C library draws, and as Windows packs: a friend's game of the same version must know it as its own.
    /// </summary>
    [Fact]
    public void What_comes_out_a_hair_differently_on_another_machine_is_no_other_version()
    {
        _content.Write("sprites/kit/a.svg",
            """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><circle cx="4" cy="4" r="4"/></svg>""");
        // 2890 digits, enough text for the way of packing to matter.
        _content.Write("text/one/a.txt", string.Concat(Enumerable.Range(0, 1000)));
        Assert.Empty(_content.Build());
        (string[] files, string version) = (_content.Files, Version());
        foreach (string result in Directory.EnumerateFiles(Path.Combine(_content.Sources, "..", "cache"), "*", SearchOption.AllDirectories))
        {
            using Bundle bundle = Bundle.Open(result)!;
            (string Kind, string Name, byte[] Bytes)[] assets =
                [.. bundle.Entries.Select((entry, i) => (entry.Kind, entry.Name, bundle.Bytes(i)!))];
            // Flips the lowest bit of the last byte of each texture, the smallest difference a
            // drawing can have.
            foreach ((_, _, byte[] picture) in assets.Where(asset => asset.Kind == "texture"))
                picture[^1] ^= 1;
            File.Delete(result);
            using FileStream other = File.Create(result);
            // Same names and contents, apart from that bit, but packed the quick way, so the
            // stored result is no longer what this machine had made.
            BundleWriter.Write(other, bundle.Name, assets, quickly: true);
        }

        // The sources are unchanged, so this build meets the altered results in the cache; neither
        // file names nor version may follow them.
        Assert.Empty(_content.Build());
        Assert.Equal(files, _content.Files);
        Assert.Equal(version, Version());

        // The counter-check: a real change of a source must give another version, or the equality
        // above would prove nothing.
        _content.Write("text/one/a.txt", "changed");
        Assert.Empty(_content.Build());
        Assert.NotEqual(version, Version());

        // Opens the built-in bundle anew on each call, so it reads the version of the latest build
        // and not a remembered one.
        string Version()
        {
            using Bundle builtIn = Bundle.Open(Path.Combine(_content.Target, ContentFolder.BuiltIn))!;
            return BundleManifest.Parser.ParseFrom(builtIn.Find<TextAsset>("BuiltInAssetsManifest")!.Bytes).BuildGUID;
        }
    }

    [Fact]
    public void Results_that_a_power_cut_has_damaged_are_made_anew()
    {
        _content.Write("text/one/a.txt", "1");
        Assert.Empty(_content.Build());
        // First every cached result is emptied, then, once a build has run, cut to half its
        // length. Both times the build must finish without a fault.
        Damage(bytes => []);
        Assert.Empty(_content.Build());
        Damage(bytes => bytes[..(bytes.Length / 2)]);
        Assert.Empty(_content.Build());

        void Damage(Func<byte[], byte[]> loss)
        {
            foreach (string result in Directory.EnumerateFiles(Path.Combine(_content.Sources, "..", "cache"),
                "*", SearchOption.AllDirectories))
            {
                File.WriteAllBytes(result, loss(File.ReadAllBytes(result)));
            }
        }
    }

    /// <summary>
    /// The number in brackets is the line of the mistake, such as 2 for the text element after one
    /// line break. Two sources for one text have no single line, so that fault starts with the
    /// bundle's name.
    /// </summary>
    [Theory]
    [InlineData("sprites/kit/a.svg", "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 9 9\">\n<text>Hi</text></svg>", "a.svg(2)")]
    [InlineData("sprites/kit/a.svg", "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 9 9\">\n\n<path></svg>", "a.svg(3)")]
    [InlineData("sprites/kit/a.svg", "<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 9\"/>", "a.svg(1)")]
    [InlineData("design/Items.json", "{\n  \"5\": { \"NoSuchField\": 1 }\n}", "Items.json(2)")]
    [InlineData("design/Items.json", "{\n}\n{", "Items.json(3)")]
    [InlineData("templates/window/a.xml", "<Panel>\n<Image>\n</Panel>", "a.xml(3)")]
    [InlineData("configuration/a.json", "{\n{", "a.json(2)")]
    [InlineData("text/one/a.csv", "2", "one : error : two sources make the text a")] // the build looks for these words
    public void Fault_is_reported_with_its_place_and_leaves_the_last_good_content(string file, string text, string place)
    {
        // A good build comes first, so that there is content which the failing one could spoil.
        _content.Write("text/one/a.txt", "1");
        Assert.Empty(_content.Build());
        string[] before = _content.Files;
        _content.Write(file, text);
        // One mistake must give one fault, not a trail of others that follow from it.
        Assert.Contains(place, Assert.Single(_content.Build()));
        Assert.Equal(before, _content.Files);
    }
}
