using SkiaSharp;
using Zentor.Engine;

namespace Zentor.Workbench.Driving;

internal static class PngFile
{
    /// <summary>Fast rather than small: a journey keeps hundreds of pictures.</summary>
    private static readonly SKPngEncoderOptions _options = new(SKPngEncoderFilterFlags.Up, 1);

    public static void Write(Texture picture, string path)
    {
        byte[] pixels = picture.Pixels ?? throw new ArgumentException("the picture has no pixels");
        using SKImage image = SKImage.FromPixelCopy(
            new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul), pixels);
        using FileStream file = File.Create(path);
        using SKPixmap map = image.PeekPixels();
        map.Encode(file, _options);
    }
}
