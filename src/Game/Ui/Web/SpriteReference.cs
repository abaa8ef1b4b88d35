/*
 * Finds sprites by name in a dictionary built from the array at the first lookup, so later changes
 * to the array have no effect.
 */
using Zentor.Engine;

namespace Zentor.Game.Ui;

/// <summary>A list of sprites with their names, for templates.</summary>
public sealed class SpriteReference
{
    public sealed class SpriteInfo
    {
        public string name = "";
        public Sprite? sprite;
    }

    public SpriteInfo[] spriteMap = [];

    private Dictionary<string, Sprite?>? _spriteMap;

    public Sprite? GetSprite(string name)
    {
        if (_spriteMap == null)
        {
            _spriteMap = [];
            // Entries without a name are left out, and the last of several equal names counts.
            foreach (SpriteInfo info in spriteMap)
                if (info.name.Length > 0)
                    _spriteMap[info.name] = info.sprite;
        }

        return _spriteMap.GetValueOrDefault(name);
    }
}
