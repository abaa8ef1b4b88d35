/*
 * Builds pictures of a two-coloured model and reads single pixels to see from which side it was
 * taken and whether its skins are used.
 */
using Zentor.Engine;

namespace Zentor.Content.Tests;

public sealed class ShotTests
{
    [Fact]
    public void Every_model_of_a_folder_is_pictured_from_the_same_side()
    {
        using var content = new ScratchContent();
        content.Write("models/palettes.json", """{ "player": { "hull": "#FF0000", "panel": "#0000FF" } }""");
        // Red on its right side, blue on its left; seen from behind, red is on the right.
        content.Write("models/crates/crate.json",
            """{ "skins": { "green": { "hull": "#00FF00" } }, "parts": [{ "box": [4, 4, 4], "at": [2, 0, 0] }, { "box": [4, 4, 4], "at": [-2, 0, 0], "paint": ["panel"] }] }""");
        // One description pictures the whole folder: a model gives small/crate, and each skin
        // another picture with its name added, small/crate-green.
        content.Write("shots/small.json", """{ "models": "crates", "size": [40, 20] }""");
        Assert.Empty(content.Build());

        using FolderAssets assets = content.Open();
        var crate = (Sprite)assets.Find(typeof(Sprite), "small/crate")!;
        // Channels count from 0 for red: blue is expected left of the middle, red right of it, and
        // green where the skin replaces the red hull.
        Assert.Equal(2, Strongest(crate, 0.3f));
        Assert.Equal(0, Strongest(crate, 0.7f));
        Assert.Equal(1, Strongest((Sprite)assets.Find(typeof(Sprite), "small/crate-green")!, 0.7f));
    }

    /// <summary>The strongest channel at a place in the middle row.</summary>
    private static int Strongest(Sprite sprite, float across)
    {
        int x = (int)(sprite.Source.Min.X + sprite.Source.Width * across), y = (int)sprite.Source.Centre.Y;
        byte[] pixel = sprite.Texture.Pixels!.AsSpan((y * sprite.Texture.Width + x) * 4, 4).ToArray();
        // The pixel must be opaque, or a place beside the model would be taken for a colour.
        Assert.Equal(255, pixel[3]);
        // The maximum leaves out alpha, so the index found is 0 to 2; of equal channels the first
        // wins.
        return Array.IndexOf(pixel, pixel[..3].Max());
    }
}
