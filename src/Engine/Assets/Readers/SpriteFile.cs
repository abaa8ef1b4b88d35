/*
 * Writes sprites one after another as binary records and reads them back. No count is stored: Read
 * goes on until the bytes end, so it must take exactly the fields that Write puts, in the same
 * order. Load turns each record into a Sprite by fetching its texture from the same bundle.
 * SpriteReader takes the first of them, AtlasReader all.
 */
using System.Numerics;

namespace Zentor.Engine;

/// <summary>A sprite as its maker leaves it: the texture is named, not yet loaded. See <see cref="Sprite"/>.</summary>
public sealed record PackedSprite(string Name, string Texture, Area Source, Vector2 Size, Vector4 Border, Vector4 Bleed);

/// <summary>For each sprite its name, its texture's name and its numbers in the order of its fields.</summary>
public static class SpriteFile
{
    public static byte[] Write(params IEnumerable<PackedSprite> sprites)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        foreach (PackedSprite sprite in sprites)
        {
            writer.Write(sprite.Name);
            writer.Write(sprite.Texture);
            Write(writer, sprite.Source.Min);
            Write(writer, sprite.Source.Size);
            Write(writer, sprite.Size);
            Write(writer, sprite.Border);
            Write(writer, sprite.Bleed);
        }

        writer.Flush();
        return stream.ToArray();
    }

    /// <summary>
    /// Runs as it is enumerated, so a record that is cut short throws only when its turn comes.
    /// </summary>
    public static IEnumerable<PackedSprite> Read(byte[] file)
    {
        using var reader = new BinaryReader(new MemoryStream(file));
        while (reader.BaseStream.Position < file.Length)
            yield return new PackedSprite(reader.ReadString(), reader.ReadString(), new Area(Pair(), Pair()), Pair(), Four(), Four());

        // Arguments are evaluated from left to right, so X is read before Y, as Write puts them.
        Vector2 Pair() => new(reader.ReadSingle(), reader.ReadSingle());
        Vector4 Four() => new(Pair(), reader.ReadSingle(), reader.ReadSingle());
    }

    private static IEnumerable<Sprite> Load(AssetData data)
    {
        foreach (PackedSprite packed in Read(data.Bytes))
        {
            var sprite = new Sprite(packed.Name, data.Need<Texture>(packed.Texture), packed.Source, packed.Size, packed.Border)
            {
                Bleed = packed.Bleed,
            };
            // Set again for each sprite, so the last one loaded decides.
            sprite.Texture.Density = sprite.Density.X; // all that share a texture were drawn at one scale
            yield return sprite;
        }
    }

    private static void Write(BinaryWriter writer, Vector2 pair)
    {
        writer.Write(pair.X);
        writer.Write(pair.Y);
    }

    private static void Write(BinaryWriter writer, Vector4 four)
    {
        for (int i = 0; i < 4; i++)
            writer.Write(four[i]);
    }

    internal sealed class SpriteReader : IAssetReader
    {
        public string Kind => "sprite";

        public Type Type => typeof(Sprite);

        /// <summary>
        /// Stops after the first record; an empty file gives null.
        /// </summary>
        public object? Read(AssetData data) => Load(data).FirstOrDefault();
    }

    internal sealed class AtlasReader : IAssetReader
    {
        public string Kind => "atlas";

        public Type Type => typeof(SpriteAtlas);

        /// <summary>
        /// Names must differ within an atlas, as ToDictionary throws on a second one.
        /// </summary>
        public object Read(AssetData data) => new SpriteAtlas(data.Name, Load(data).ToDictionary(sprite => sprite.Name));
    }
}
