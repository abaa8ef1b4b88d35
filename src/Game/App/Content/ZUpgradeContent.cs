using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a row of upgrades is shown.</summary>
public sealed class ZUpgradeContent : IZContent<ZUpgradeContent>
{
    public AssetReferenceSprite ImageAddr = new();

    /// <summary>By stars.</summary>
    public long[] StarNameIDs = [];

    public long[] StarDescIDs = [];
}
