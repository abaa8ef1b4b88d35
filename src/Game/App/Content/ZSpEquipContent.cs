using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a special equipment is shown.</summary>
public sealed class ZSpEquipContent : IZContent<ZSpEquipContent>
{
    public long YellingID;

    /// <summary>Words that the pilot calls out when it is used.</summary>
    public string Yelling => TextOf(YellingID);

    public AssetReferenceSprite SmallImageAddr = new();
    public AssetReferenceSprite CardImageAddr = new();
}
