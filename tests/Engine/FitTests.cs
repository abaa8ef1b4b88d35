/*
 * Checks Fit, which places the picture in a window of any size and converts between window pixels
 * and the units of the screen. The picture must lie inside the window, touch it on two opposite
 * sides and keep its shape up to rounding.
 */
using System.Numerics;
using Zentor.Engine.Desktop;

namespace Zentor.Engine.Tests;

public sealed class FitTests
{
    [Theory]
    [InlineData(900, 1600)]
    [InlineData(1920, 1080)]
    [InlineData(546, 972)] // neither side is a simple fraction of the screen's
    [InlineData(300, 1000)]
    [InlineData(70, 60)]
    [InlineData(1, 1)]
    public void The_picture_lies_in_the_window_in_its_own_shape_and_the_pointer_finds_it(int width, int height)
    {
        Fit fit = Fit.Into(width, height);
        Assert.True(fit.X >= 0 && fit.Y >= 0 && fit.X + fit.Width <= width && fit.Y + fit.Height <= height, $"{fit}");
        Assert.True(fit.Width == width || fit.Height == height, "there is room left on all sides");
        Assert.InRange(fit.Height - fit.Width * Screen.Height / Screen.Width, -1.8f, 1.8f); // a pixel's width is 1.8 of its height

        Assert.Equal((fit.X, fit.Y, fit.Width, fit.Height), fit.ToPixels(Screen.Area));
        // Window pixels count downwards and screen units upwards, so the lower left corner of the
        // picture is the zero point of the screen.
        Vector2 corner = fit.ToScreen(new Vector2(fit.X, fit.Y + fit.Height));
        Assert.Equal(Vector2.Zero, corner);
    }
}
