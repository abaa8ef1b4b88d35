using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a medal is shown.</summary>
public sealed class ZAchievementContent : IZContent<ZAchievementContent>
{
    /// <summary>Pictures by the medal's level.</summary>
    public AssetReferenceSprite[] LevelSpriteAddrs = [];

    /// <summary>Symbol for what the medal is given for.</summary>
    public AssetReferenceSprite SignAddr = new();
}
