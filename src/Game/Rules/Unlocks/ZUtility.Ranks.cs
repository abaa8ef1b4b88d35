using Zentor.Design;
using Zentor.Game.Client;
using Zentor.Game.Ui;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    private const long HighestRank = 11;

    /// <summary>Experience from this level to the next; null when there is no such level.</summary>
    public static long? GetPlayerExpNeeded(long level) =>
        Sheets.Upgrades.TryGetValue(ZDefine.TABLE_PLAYER_EXP_START_INDEX + level, out Upgrade? row)
            ? row.UpgradeValue?.PlayerExp ?? 0 : null;

    /// <summary>Name of a rank. The first two have the same. Empty for none.</summary>
    public static string GetCurrentRankName(long rank) =>
        rank is >= 0 and <= HighestRank ? LocalizationManager.Get(ZDefine.LOCALIZATION_ENSIGN + Math.Max(rank - 1, 0)) : "";

    public static Commission GetRank(long rank) =>
        Sheets.Commissions.Values.FirstOrDefault(row => row.Index == rank)
        ?? throw new ArgumentException($"missing Commission reference #{rank}");

    /// <summary>Medals that the next rank requires, by kind.</summary>
    public static Dictionary<MedalRank, long> GetMedalsForPromotion(Commission row) => Sheets.MedalsFor(row);

    /// <summary>True when the player meets all conditions for the next rank.</summary>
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
