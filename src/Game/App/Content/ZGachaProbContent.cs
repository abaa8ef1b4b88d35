using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a parcel is shown.</summary>
public sealed class ZGachaProbContent : IZContent<ZGachaProbContent>
{
    /// <summary>Items that stand for the groups of its contents.</summary>
    public long[] DisplayItemIDs = [];
}
