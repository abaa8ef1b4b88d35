using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Ui;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    private const long HighestRank = 11;

    /// <summary>What the player needs for the step from a level to the next one; null when there is no such level.</summary>
    public static long? GetPlayerExpNeeded(long level) =>
        Sheets.Upgrades.TryGetValue(ZDefine.TABLE_PLAYER_EXP_START_INDEX + level, out Upgrade? row) ? row.UpgradeValue?.PlayerExp ?? 0 : null;

    /// <summary>The name of a commission rank; the first two share theirs. Empty for none.</summary>
    public static string GetCurrentRankName(long rank) =>
        rank is >= 0 and <= HighestRank ? LocalizationManager.Get(ZDefine.LOCALIZATION_ENSIGN + Math.Max(rank - 1, 0)) : "";

    public static Commission GetRank(long rank) =>
        Sheets.Commissions.Values.FirstOrDefault(row => row.Index == rank) ?? throw new ArgumentException($"missing Commission reference #{rank}");

    /// <summary>What the step to the next rank asks for, by kind of medal.</summary>
    public static Dictionary<MedalRank, long> GetMedalsForPromotion(Commission row) => Sheets.MedalsFor(row);

    /// <summary>The player has all that the next rank asks for, and only has to ask.</summary>
    public static bool IsPromotionDue()
    {
        if (ZClient.Account is not { } account)
            return false;
        Commission row = GetRank(account.Commission);
        if (row.NextLVReputation < 0 || account.Reputation < row.NextLVReputation)
            return false;
        return Promotions.AreEnough(GetMedalsForPromotion(row), account.MedalGold, account.MedalSilver, account.MedalCopper);
    }
}
