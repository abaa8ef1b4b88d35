/*
 * Renders the chosen models from their source descriptions and writes them as one PNG sheet, a row
 * for each description. Run picks the descriptions, Views takes the pictures of one model, and
 * Sheet puts all rows together and lays a solid colour behind them.
 */
using System.CommandLine;
using Zentor.Content.Building;
using Zentor.Content.Models;
using Zentor.Content.Shots;
using Zentor.Content.Sprites;
using Zentor.Engine;
using Zentor.Workbench.Driving;

namespace Zentor.Workbench.Commands;

public sealed class ModelCommand : BenchCommand
{
    private static readonly ShotDescription[] _views =
    [
        new() { Size = [480, 320], Turn = 215, Above = 24, Lean = 12 },
        new() { Size = [320, 320], Above = 89 },
    ];

    private readonly Argument<string> _names =
        new("NAMES") { Description = "Some models, \"corvid,anvil\", or their folder, \"aircraft\"" };
    private readonly Argument<string> _picture = new("OUT.png");

    public ModelCommand() : base("model",
        "Draws models straight from their descriptions, each with its skins, as a card shows them and from above") =>
        Add(_names, _picture);

    protected override int Run(ParseResult given)
    {
        string[] names = given.GetValue(_names)!.Split(',');
        string file = given.GetValue(_picture)!;

        string content = Path.GetDirectoryName(Design.DocumentBuilder.FindSources())!;
        var library = new Library(new SourceTree(content).In("models"));
        // A name may match the description itself or the second part of its path, so "aircraft"
        // takes in all of a/aircraft/b and its neighbours.
        SourceFile[] sources =
            [.. library.Descriptions.Where(source => names.Contains(source.Name) || names.Contains(source.Path.Split('/')[1]))];
        if (sources.Length == 0)
            throw new CommandException($"there is no model {string.Join(" or ", names)}");
        try
        {
            // AsOrdered keeps the rows in the library's order although they are made in parallel.
            // PLINQ wraps failures in an AggregateException, of which the catch below reports the
            // first.
            PngFile.Write(Sheet([.. sources.AsParallel().AsOrdered().Select(source => Views(library, source))]), file);
        }
        catch (AggregateException error)
        {
            throw new CommandException(error.InnerException!.Message);
        }

        return 0;
    }

    /// <summary>All skins side by side, each in every view.</summary>
    private static Picture[] Views(Library library, SourceFile source)
    {
        IReadOnlyList<Asset> assets = ModelMaker.Plan(library, source).Make();
        // Indexed by view, then skin. The next line turns that round: two skins give skin 0 in
        // both views, then skin 1 in both.
        Picture[][] views = [.. _views.Select(view => ShotMaker.Take(view, assets).Select(drawing => drawing.Picture).ToArray())];
        return [.. Enumerable.Range(0, views[0].Length).SelectMany(skin => views.Select(view => view[skin]))];
    }

    private static Texture Sheet(Picture[][] rows)
    {
        // The widest row sets the width, and the first picture of a row its height, so all views
        // need the same height, now 320.
        var sheet = new Picture(rows.Max(row => row.Sum(picture => picture.Width)), rows.Sum(row => row[0].Height));
        int y = 0;
        foreach (Picture[] row in rows)
        {
            int x = 0;
            foreach (Picture picture in row)
            {
                sheet.Insert(picture, x, y);
                x += picture.Width;
            }

            y += row[0].Height;
        }

        // On a panel's colour: dark edges would be lost on a transparent ground.
        ReadOnlySpan<byte> ground = [0x15, 0x30, 0x4B, 0xFF];
        // Adds the ground in proportion to what each pixel leaves uncovered, as suits colours
        // already multiplied by their alpha. At alpha 128, clear is 127: green gains 48 * 127 /
        // 255 = 23, and alpha gains 127 and reaches 255.
        for (int i = 0; i < sheet.Pixels.Length; i += 4)
        {
            int clear = 255 - sheet.Pixels[i + 3];
            for (int channel = 0; channel < 4; channel++)
                sheet.Pixels[i + channel] += (byte)(ground[channel] * clear / 255);
        }

        return new Texture(sheet.Width, sheet.Height, sheet.Pixels);
    }
}
