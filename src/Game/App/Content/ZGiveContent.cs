using Zentor.Game.Ui;

namespace Zentor.Game.App;

/// <summary>How a reward is shown.</summary>
public sealed class ZGiveContent : IZContent<ZGiveContent>
{
    /// <summary>What it gives, in the order in which it is shown.</summary>
    public long[] rewardItemIDs = [];

    /// <summary>For each of them: "3" or "2~5".</summary>
    public string[] itemCount = [];
}
