namespace Zentor.Engine;

/// <summary>Sprites that are asked for by name once their atlas is there.</summary>
public sealed class SpriteAtlas(string name, IReadOnlyDictionary<string, Sprite> sprites)
{
    public string Name { get; } = name;

    public IReadOnlyDictionary<string, Sprite> Sprites { get; } = sprites;

    public Sprite? Find(string sprite) => Sprites.GetValueOrDefault(sprite);
}
