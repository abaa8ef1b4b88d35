/*
 * Writes bundles with BundleWriter and reads them back through Bundle. Assets are found by name
 * and type together, are made once however many threads ask, and are left out when their data is
 * damaged. The last tests follow textures past the end of their bundle: unloading can spare them,
 * and pixels that were let go must come back until the texture is disposed. Files lie in a
 * temporary folder that Dispose deletes.
 */
using System.Numerics;
using System.Text;

namespace Zentor.Engine.Tests;

public sealed class BundleTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("zentor-bundle").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Assets_come_back_by_name_and_type_and_are_made_once()
    {
        // The factor 37 gives the 60 bytes different values, so a shifted row or swapped channel
        // would show.
        byte[] pixels = [.. Enumerable.Range(0, 5 * 3 * 4).Select(i => (byte)(i * 37))];
        MeshVertex[] corners = [.. Enumerable.Range(0, 6)
            .Select(i => new MeshVertex(new Vector3(i, 2, 3), Vector3.UnitY, Vector3.UnitZ, i, 0.5f, 0xFF00FF00u))];
        var sprite = new PackedSprite("button", "page", new Area(1, 0, 4, 3),
            new Vector2(2, 1), new Vector4(1, 2, 3, 4), new Vector4(0, 1, 0, 0));
        string file = Write("shop/parts",
            ("texture", "page", TextureFile.Write(5, 3, pixels)),
            ("sprite", "button", SpriteFile.Write(sprite)),
            ("text", "button", "hello"u8.ToArray()),
            ("mesh", "wing", MeshFile.Write(corners)));

        using Bundle bundle = Bundle.Open(file)!;

        // The name comes from inside the file, which is itself just called "bundle".
        Assert.Equal("shop/parts", bundle.Name);
        Assert.Equal(pixels, bundle.Find<Texture>("page")!.Pixels);
        Assert.Equal(corners, bundle.Find<Mesh>("wing")!.Vertices);
        Sprite button = bundle.Find<Sprite>("button")!;
        // The sprite is compared as a whole, so its texture must equal the one that the bundle
        // gives for "page".
        Assert.Equal(
            new Sprite("button", bundle.Find<Texture>("page")!, sprite.Source, sprite.Size, sprite.Border) { Bleed = sprite.Bleed },
            button);
        // Asking by a type object leads to the same sprite that the generic call made.
        Assert.Same(button, bundle.Find(typeof(Sprite), "button"));
        Assert.Equal(2, button.Texture.Density);
        Assert.Equal("hello", bundle.Find<TextAsset>("button")!.Text);
        // "button" exists as a sprite and as a text, but not as a mesh.
        Assert.Null(bundle.Find<Mesh>("button"));
        Assert.Null(bundle.Find<Sprite>("../button"));
    }

    [Fact]
    public void Many_threads_get_the_same_asset()
    {
        using Bundle bundle = Bundle.Open(Write("a",
            [.. Enumerable.Range(0, 50).Select(i => ("text", $"t{i}", Encoding.UTF8.GetBytes(new string('x', 5000) + i)))]))!;
        var found = new TextAsset[400];
        // Each of the 50 texts is asked for 8 times, from several threads at once. If two threads
        // both made an asset, more than 50 different ones would be found.
        Parallel.For(0, found.Length, i => found[i] = bundle.Find<TextAsset>($"t{i % 50}")!);
        Assert.Equal(50, found.Distinct().Count());
        Assert.All(found, asset => Assert.EndsWith(asset.Name[1..], asset.Text));
    }

    [Fact]
    public void Damaged_file_gives_nothing_instead_of_wrong_data()
    {
        byte[] noise = new byte[4000];
        new Random(1).NextBytes(noise);
        // "liar" can't be read as a texture even in a sound bundle, so it must give null in each
        // round.
        string file = Write("a", ("text", "noise", noise), ("texture", "liar", [0xFF, 0xFF, 0, 0, 0xFF, 0xFF, 0, 0, 1]));
        byte[] good = File.ReadAllBytes(file);
        // Fixed seeds repeat the same damages in each run, so a failure can be reproduced.
        var random = new Random(2);
        for (int round = 0; round < 300; round++)
        {
            byte[] bad = good.ToArray();
            // XOR with a number from 1 to 255 changes the byte in any case; 0 would leave the file
            // sound.
            bad[random.Next(bad.Length)] ^= (byte)random.Next(1, 256);
            // Every third round also cuts the file at a random length, which may be 0.
            File.WriteAllBytes(file, round % 3 == 0 ? bad[..random.Next(bad.Length)] : bad);
            using Bundle? bundle = Bundle.Open(file);
            // Finding nothing is allowed, and so is the full content if the damage lies elsewhere.
            // Anything else fails.
            Assert.True(bundle?.Find<TextAsset>("noise") is not { } asset || asset.Bytes.AsSpan().SequenceEqual(noise));
            Assert.Null(bundle?.Find<Texture>("liar"));
        }

        Assert.Null(Bundle.Open(Path.Combine(_folder, "missing")));
        Assert.Null(Bundle.Open(""));
    }

    [Fact]
    public void Unloading_ends_textures_only_when_asked()
    {
        string file = Write("a", ("texture", "page", TextureFile.Write(1, 1, [1, 2, 3, 4])));
        foreach (bool withAssets in (bool[])[false, true])
        {
            Bundle bundle = Bundle.Open(file)!;
            Texture page = bundle.Find<Texture>("page")!;
            // Without its assets the bundle goes alone and the texture stays usable; with them the
            // texture is disposed.
            bundle.Unload(withAssets);
            Assert.Equal(withAssets, page.IsDisposed);
        }
    }

    [Fact]
    public void Pixels_that_were_let_go_come_back_even_when_the_bundle_has_gone()
    {
        byte[] pixels = new byte[64 * 64 * 4];
        new Random(1).NextBytes(pixels);
        string file = Write("a", ("texture", "page", TextureFile.Write(64, 64, pixels)));
        Bundle bundle = Bundle.Open(file)!;
        Texture page = bundle.Find<Texture>("page")!;
        bundle.Unload(withAssets: false);
        // The bundle is unloaded and its file deleted before the pixels are asked for, so the
        // texture can't depend on opening that path again.
        File.Delete(file);

        // Reading ahead, taking the pixels away and reading them are mixed over several threads. A
        // quarter of the rounds take the pixels, and the caller then owns and disposes them; the
        // next reader must still get the full content.
        Parallel.For(0, 400, i =>
        {
            if (i % 4 == 0)
                page.ReadAhead();
            if (i % 4 == 1)
                page.TakePixels()!.Dispose();
            Assert.Equal(pixels, page.Pixels);
        });

        page.Dispose();
        // After Dispose there is no way back to the pixels: both calls give null and don't throw.
        Assert.Null(page.Pixels);
        Assert.Null(page.TakePixels());
    }

    private string Write(string name, params (string, string, byte[])[] assets)
    {
        // The path is the same for each call, so a second Write in a test replaces the first
        // bundle.
        string file = Path.Combine(_folder, "bundle");
        using FileStream stream = File.Create(file);
        // The stream is closed on return, before the caller opens the file.
        BundleWriter.Write(stream, name, assets);
        return file;
    }
}
