using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a parcel is shown.</summary>
public sealed class ZGachaProbContent : IZContent<ZGachaProbContent>
{
    /// <summary>Pictures and names of its best rewards.</summary>
    public AssetReferenceSprite[] RewardImageAddrs = [];

    public long[] RewardNameIDs = [];

    /// <summary>Items that are shown for the groups of the parcel's contents.</summary>
    public long[] DisplayItemIDs = [];
}
