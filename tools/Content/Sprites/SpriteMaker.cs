using Zentor.Content.Building;
using Zentor.Engine;

namespace Zentor.Content.Sprites;

/// <summary>
/// "sprites/a/b/Name.svg" is the sprite "a/b/Name". "atlases/a/Atlas/Name.svg" is the sprite Name of the atlas "a/Atlas",
/// for callers that ask for an atlas first.
/// </summary>
public sealed class SpriteMaker : IMaker
{
    /// <summary>The bundle with the frames, buttons and signs of all windows.</summary>
    private const string Kit = "kit";

    public IEnumerable<Job> Plan(SourceTree sources, Cache cache)
    {
        foreach (var folder in Drawn(sources, "sprites").GroupBy(file => (file.Place().Bundle, Path.GetDirectoryName(file.Path))))
        {
            string prefix = folder.First().Place().Name[..^folder.First().Name.Length]; // the folder in the names of built-in sprites
            SourceFile[] files = [.. folder];
            yield return new Job(folder.Key.Bundle, Keys.Of(typeof(SpriteMaker), files), () =>
            {
                (List<Asset> textures, List<PackedSprite> sprites) =
                    AtlasPacker.Pack(Draw(files, cache), $"{prefix}page", folder.Key.Bundle == Kit ? IsPiece : null);
                return [.. textures, .. sprites.Select(sprite => new Asset("sprite", prefix + sprite.Name, SpriteFile.Write(sprite)))];
            }, files.Length * 0.02);
        }

        foreach (var folder in Drawn(sources, "atlases").GroupBy(file => Path.GetDirectoryName(file.Path)!.Replace('\\', '/')))
        {
            string[] parts = folder.Key.Split('/');
            SourceFile[] files = [.. folder];
            if (parts.Length < 3)
                throw files[0].Fault(1, "an atlas lies in a folder of its bundle: atlases/BUNDLE/ATLAS/NAME.svg");
            yield return new Job(string.Join('/', parts[1..^1]), Keys.Of(typeof(SpriteMaker), files), () =>
            {
                (List<Asset> textures, List<PackedSprite> sprites) = AtlasPacker.Pack(Draw(files, cache), parts[^1]);
                return [.. textures, new Asset("atlas", parts[^1], SpriteFile.Write(sprites))];
            }, files.Length * 0.02);
        }
    }

    /// <summary>Signs, and the ring that spreads under each tap, are seen larger than they were drawn.</summary>
    private static bool IsPiece(Drawing drawing) => !drawing.Name.StartsWith("icon-") && drawing.Name is not ("clear" or "touch-ring");

    private static IEnumerable<SourceFile> Drawn(SourceTree sources, string folder) =>
        sources.In(folder).Where(file => file.Extension == ".svg");

    /// <summary>Draws each file or takes it from the cache, so that one changed drawing doesn't cost the whole folder.</summary>
    private static Drawing[] Draw(SourceFile[] files, Cache cache)
    {
        var drawings = new Drawing[files.Length];
        Parallel.For(0, files.Length, i =>
        {
            string key = Keys.Of(typeof(SpriteMaker), [files[i]], "drawing");
            drawings[i] = Unpack(files[i].Name, cache.Remember(key, () => files[i].Make(() => Pack(Drawing.Draw(files[i])))));
        });
        return drawings;
    }

    private static Asset[] Pack(Drawing drawing) =>
    [
        new("texture", "picture", TextureFile.Write(drawing.Picture.Width, drawing.Picture.Height, drawing.Picture.Pixels)),
        new("sprite", "box",
            SpriteFile.Write(new PackedSprite("", "", new Area(0, 0, drawing.Scale, 0), drawing.Size, drawing.Border, drawing.Bleed))),
    ];

    private static Drawing Unpack(string name, IReadOnlyList<Asset> assets)
    {
        Texture picture = TextureFile.Read(assets[0].Bytes);
        PackedSprite box = SpriteFile.Read(assets[1].Bytes).Single();
        return new Drawing(name, new Picture(picture.Width, picture.Height, picture.Pixels!),
            box.Source.Width, box.Size, box.Border, box.Bleed);
    }
}
