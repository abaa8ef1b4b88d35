using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a legendary pilot is shown.</summary>
public sealed class ZLegendaryWingmanContent : IZContent<ZLegendaryWingmanContent>
{
    /// <summary>Of the page in the bar.</summary>
    public AssetReferenceSprite[] BackgroundSpriteAddrs = [];

    /// <summary>An item.</summary>
    public long BadgeID;

    public long MissionID;

    /// <summary>An offer of the shop.</summary>
    public long PackageID;
}
