using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a reward is shown.</summary>
public sealed class ZGiveContent : IZContent<ZGiveContent>
{
    /// <summary>Items that come in any case. The game's own windows list all by <see cref="rewardItemIDs"/>.</summary>
    public long guaranteeItems;

    /// <summary>Items of the reward, in the order in which they are shown.</summary>
    public long[] rewardItemIDs = [];

    /// <summary>Amount of each item: "3" or "2~5".</summary>
    public string[] itemCount = [];
}
