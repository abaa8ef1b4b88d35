using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a season of the arena is shown.</summary>
public sealed class ZRankingSeasonContent : IZContent<ZRankingSeasonContent>
{
    public long CountDownID;

    /// <summary>{0} is the time that is left.</summary>
    public string CountDown => TextOf(CountDownID);

    public AssetReferenceSprite ImageAddr = new();
}
