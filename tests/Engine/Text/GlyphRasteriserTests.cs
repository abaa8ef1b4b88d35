/*
 * Draws single characters and judges them by the sum of their coverage, by sampled pixels and by a
 * null result. The area must hold still under a sideways shift and grow with the square of the
 * size.
 */
namespace Zentor.Engine.Tests;

public sealed class GlyphRasteriserTests
{
    private static readonly FontFace _font = TestFonts.Load("Rajdhani-Bold");

    private readonly GlyphRasteriser _rasteriser = new();

    [Theory]
    [InlineData('g')]
    [InlineData('Å')] // made of two
    public void A_character_covers_the_same_area_wherever_it_stands(int character)
    {
        double small = Area(_rasteriser.Draw(_font, character, 20, 0));
        Assert.Equal(small, Area(_rasteriser.Draw(_font, character, 20, 0.75f)), small * 0.01);
        // Five times the size gives 5 × 5 = 25 times the area. The bound is 2 % here and 1 % for
        // the shift.
        Assert.Equal(small * 25, Area(_rasteriser.Draw(_font, character, 100, 0)), small * 25 * 0.02);
    }

    [Fact]
    public void Holes_stay_open_and_strokes_solid()
    {
        GlyphPicture picture = _rasteriser.Draw(_font, 'O', 100, 0)!.Value;
        // Halving the height comes first, so the product is the index of a row's first pixel. The
        // other order could land in the middle of a row when the height is odd.
        int middle = picture.Height / 2 * picture.Width;
        Assert.Equal(0, picture.Coverage.Span[middle + picture.Width / 2]);
        Assert.Equal(255, picture.Coverage.Span[middle + 5]);
        Assert.InRange(picture.Top, _font.CapHeight * 100 - 1, _font.CapHeight * 100 + 3);
        Assert.Null(_rasteriser.Draw(_font, ' ', 100, 0));
        Assert.Null(_rasteriser.Draw(_font, '鷹', 100, 0));
    }

    private static double Area(GlyphPicture? picture) => picture!.Value.Coverage.ToArray().Sum(value => value / 255.0);
}
