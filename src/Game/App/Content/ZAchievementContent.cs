using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a medal is shown.</summary>
public sealed class ZAchievementContent : IZContent<ZAchievementContent>
{
    /// <summary>By the medal's level.</summary>
    public AssetReferenceSprite[] LevelSpriteAddrs = [];

    /// <summary>What it is given for.</summary>
    public AssetReferenceSprite SignAddr = new();
}
