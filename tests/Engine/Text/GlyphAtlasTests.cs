/*
 * Tests how the glyph atlas copes with letters so large that they need many texture pages. Each
 * test adds a font, puts a UIText into the scene, steps the loop once so that it is drawn, and
 * then reads the batches in Graphics.Ui. The constructor's Paper device must be there before that
 * step.
 */
using System.Numerics;

namespace Zentor.Engine.Tests;

public sealed class GlyphAtlasTests : IDisposable
{
    private const string Letters = "ABCDEFGHJKLNOPRSTUVXYZ";

    private readonly GameLoop _loop = new();

    public GlyphAtlasTests() => Graphics.Device = new Paper();

    public void Dispose()
    {
        Graphics.Device = null;
        _loop.Dispose();
    }

    /// <summary>Letters so large that hardly two share a page.</summary>
    [Fact]
    public void A_picture_that_fills_all_pages_still_shows_every_letter()
    {
        const int Size = 1400, MostPages = 12;
        FontFace font = TestFonts.Load("Rajdhani-Bold");
        Fonts.Add(new FontFamily("huge", [new(font)]));
        var text = (UIText)SceneObject.CreateUi("text").Add(new UIText { Font = "huge", FontSize = Size, Wrap = false, Text = Letters });
        _loop.Step(0.1);

        // Runs on across the batches, so the quads must come in the order of the text, one for
        // each letter.
        int letter = 0;
        var pages = new HashSet<Texture>();
        foreach (UiBatch batch in Graphics.Ui.Batches)
        {
            pages.Add(batch.Texture!);
            for (int quad = batch.FirstQuad; quad < batch.FirstQuad + batch.Quads; quad++)
            {
                // The same letter drawn alone gives the amount of ink to expect. A glyph that was
                // overwritten or cut off in its page would differ by more than the one percent
                // allowed.
                double drawn = new GlyphRasteriser().Draw(font, Letters[letter++], Size, 0)!.Value.Coverage.ToArray().Sum(value => value);
                Assert.Equal(drawn, Ink(batch.Texture!, Graphics.Ui.Vertices.Slice(quad * 4, 4)), drawn * 0.01);
            }
        }

        Assert.Equal(Letters.Length, letter);
        Assert.True(pages.Count > MostPages);

        text.Text = "A"; // the next picture needs few again
        _loop.Step(0.1);
        // Pages taken for the huge picture must be given back once a picture needs few, except
        // those still drawn from.
        Assert.All(pages, page => Assert.True(page.IsDisposed));
        Assert.False(Graphics.Ui.Batches[0].Texture!.IsDisposed);
    }

    [Fact]
    public void A_letter_of_huge_characters_leaves_room_in_the_memory()
    {
        Fonts.Add(new FontFamily("huge", [new(TestFonts.Load("Rajdhani-Bold"))]));
        // Takes the letters among the 400 characters from 'A' on, each a different glyph, so none
        // can share a place in the atlas.
        string text = string.Concat(Enumerable.Range('A', 400).Select(code => (char)code).Where(char.IsLetter));
        SceneObject.CreateUi("text").Add(new UIText { Font = "huge", FontSize = 999, Wrap = false, Text = text });
        _loop.Step(0.1);
        var pages = new HashSet<Texture>();
        foreach (UiBatch batch in Graphics.Ui.Batches)
            pages.Add(batch.Texture!);
        Assert.InRange(pages.Count, 50, 70);
    }

    /// <summary>What a quad shows of its texture.</summary>
    private static double Ink(Texture page, ReadOnlySpan<UiVertex> quad)
    {
        // Corner 0 is the lower left and corner 2 the upper right. The texture's rows run
        // downwards, so the upper corner has the smaller y and the loop starts there.
        Vector2 size = new(page.Width, page.Height), lowerLeft = quad[0].Uv * size, upperRight = quad[2].Uv * size;
        double ink = 0;
        for (int y = (int)upperRight.Y; y < (int)lowerLeft.Y; y++)
            for (int x = (int)lowerLeft.X; x < (int)upperRight.X; x++)
                ink += page.Pixels![y * page.Width + x];
        return ink;
    }
}
