using Zentor.Game.Ui;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    private const long HighestRank = 11;

    /// <summary>The name of a commission rank; the first two share theirs. Empty for none.</summary>
    public static string GetCurrentRankName(long rank) =>
        rank is >= 0 and <= HighestRank ? LocalizationManager.Get(ZDefine.LOCALIZATION_ENSIGN + Math.Max(rank - 1, 0)) : "";
}
