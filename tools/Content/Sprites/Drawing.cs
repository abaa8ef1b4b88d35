using System.Globalization;
using System.Numerics;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;
using Zentor.Content.Building;
using Zentor.Engine;

namespace Zentor.Content.Sprites;

/// <summary>
/// An SVG as pixels. Its viewBox is the sprite's box in screen units; drawing outside it, up to a margin, becomes the sprite's
/// bleed. "data-border" on the root gives the borders that aren't stretched: one number, or left, bottom, right and top.
/// </summary>
/// <param name="Scale">Pixels for one unit.</param>
public sealed record Drawing(string Name, Picture Picture, float Scale, Vector2 Size, Vector4 Border, Vector4 Bleed)
{
    private const int Margin = 64, LargestMargin = 400;

    /// <summary>
    /// Sprites up to this size are drawn at twice their size, so that they stay sharp in large windows and when a widget enlarges
    /// them. Smaller windows use the halved copies that the device makes.
    /// </summary>
    private const int LargestDoubled = 300;

    private static readonly XNamespace _svg = "http://www.w3.org/2000/svg";

    public static Drawing Draw(SourceFile source)
    {
        XElement root = Read(source);
        float[] box = Numbers(source, root, "viewBox", 4);
        float[] border = root.Attribute("data-border") == null ? [0] : Numbers(source, root, "data-border", 1, 4);
        var size = new Vector2(box[2], box[3]);
        int scale = ScaleFor(size);

        // Whole pictures of the screen end at its edge; the rest gets room for shadow and halo, more if they need it.
        int margin = size == Screen.Size ? 0 : Margin;
        Picture whole = Rasterise(source, root, box, scale, margin);
        (int left, int top, int right, int bottom) = Visible(whole, source);
        if (margin > 0 && (left == 0 || top == 0 || right == whole.Width || bottom == whole.Height))
        {
            margin = LargestMargin;
            whole = Rasterise(source, root, box, scale, margin);
            (left, top, right, bottom) = Visible(whole, source);
        }

        (int width, int height) = (whole.Width, whole.Height);
        // Keep the whole box and a free unit around it: the free unit makes the edges smooth.
        left = Math.Max(0, Math.Min(left / scale, margin) * scale - scale);
        top = Math.Max(0, Math.Min(top / scale, margin) * scale - scale);
        right = Math.Min(width, Math.Max((right + scale - 1) / scale * scale, width - margin * scale) + scale);
        bottom = Math.Min(height, Math.Max((bottom + scale - 1) / scale * scale, height - margin * scale) + scale);
        var picture = new Picture(right - left, bottom - top);
        for (int y = 0; y < picture.Height; y++)
            whole.Row(top + y).Slice(left * 4, picture.Width * 4).CopyTo(picture.Row(y));

        var bleed = new Vector4(margin - left / (float)scale, bottom / (float)scale - margin - size.Y,
            right / (float)scale - margin - size.X, margin - top / (float)scale);
        return new Drawing(source.Name, picture, scale, size, border is [var all] ? new Vector4(all) : new Vector4(border), bleed);
    }

    public static int ScaleFor(Vector2 size) => MathF.Max(size.X, size.Y) <= LargestDoubled ? 2 : 1;

    private static XElement Read(SourceFile source)
    {
        try
        {
            XElement root = XElement.Parse(source.Text(), LoadOptions.SetLineInfo);
            if (root.Name != _svg + "svg")
                throw source.Fault(1, "no SVG");
            // Words are translated and drawn by the game; here they would depend on the fonts of the machine that builds.
            if (root.Descendants()
                .FirstOrDefault(element => element.Name == _svg + "text" || element.Name == _svg + "image") is { } foreign)
                throw source.Fault(((IXmlLineInfo)foreign).LineNumber, $"a sprite can't hold <{foreign.Name.LocalName}>");
            return root;
        }
        catch (XmlException error)
        {
            throw source.Fault(error.LineNumber, error.Message);
        }
    }

    private static float[] Numbers(SourceFile source, XElement root, string name, params int[] counts)
    {
        string text = root.Attribute(name)?.Value ?? "";
        var numbers = new List<float>();
        foreach (string word in text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries))
            numbers.Add(float.TryParse(word, CultureInfo.InvariantCulture, out float number)
                ? number
                : throw source.Fault(1, $"{name} has '{word}'"));
        return counts.Contains(numbers.Count) ? [.. numbers] : throw source.Fault(1, $"{name} has {numbers.Count} numbers");
    }

    private static Picture Rasterise(SourceFile source, XElement root, float[] box, int scale, int margin)
    {
        int width = ((int)MathF.Ceiling(box[2]) + 2 * margin) * scale, height = ((int)MathF.Ceiling(box[3]) + 2 * margin) * scale;
        root.SetAttributeValue("viewBox",
            string.Create(CultureInfo.InvariantCulture, $"{box[0] - margin} {box[1] - margin} {width / scale} {height / scale}"));
        root.SetAttributeValue("width", width);
        root.SetAttributeValue("height", height);
        using var svg = new SKSvg();
        if (svg.FromSvg(root.ToString(SaveOptions.DisableFormatting)) is not { } drawing)
            throw source.Fault(1, "nothing could be drawn");
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.DrawPicture(drawing);
        }

        var picture = new Picture(width, height);
        bitmap.GetPixelSpan().CopyTo(picture.Pixels);
        return picture;
    }

    private static (int Left, int Top, int Right, int Bottom) Visible(Picture picture, SourceFile source)
    {
        (int left, int top, int right, int bottom) = (picture.Width, picture.Height, 0, 0);
        for (int y = 0; y < picture.Height; y++)
        {
            for (int x = 0; x < picture.Width; x++)
            {
                if (picture.Pixels[(y * picture.Width + x) * 4 + 3] == 0)
                    continue;
                (left, right) = (Math.Min(left, x), Math.Max(right, x + 1));
                (top, bottom) = (Math.Min(top, y), Math.Max(bottom, y + 1));
            }
        }

        return right > 0 ? (left, top, right, bottom) : throw source.Fault(1, "nothing to be seen");
    }
}
