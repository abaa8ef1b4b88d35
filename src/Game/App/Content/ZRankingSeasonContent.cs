using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a season of the arena is shown.</summary>
public sealed class ZRankingSeasonContent : IZContent<ZRankingSeasonContent>
{
    public long CountDownID;

    /// <summary>Text with {0} for the time that is left.</summary>
    public string CountDown => TextOf(CountDownID);

    public AssetReferenceSprite ImageAddr = new();
}
