using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a row of upgrades is shown.</summary>
public sealed class ZUpgradeContent : IZContent<ZUpgradeContent>
{
    public AssetReferenceSprite ImageAddr = new();

    /// <summary>Texts by the number of stars.</summary>
    public long[] StarNameIDs = [];

    public long[] StarDescIDs = [];
}
