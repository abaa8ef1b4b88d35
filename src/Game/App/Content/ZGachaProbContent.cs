using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a parcel is shown.</summary>
public sealed class ZGachaProbContent : IZContent<ZGachaProbContent>
{
    /// <summary>Items that are shown for the groups of the parcel's contents.</summary>
    public long[] DisplayItemIDs = [];
}
