using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a legendary pilot is shown.</summary>
public sealed class ZLegendaryWingmanContent : IZContent<ZLegendaryWingmanContent>
{
    /// <summary>Backgrounds of the pilot's page in the bar.</summary>
    public AssetReferenceSprite[] BackgroundSpriteAddrs = [];

    /// <summary>Number of the item that is the pilot's badge.</summary>
    public long BadgeID;

    public long MissionID;

    /// <summary>Number of the shop's offer for the pilot.</summary>
    public long PackageID;
}
