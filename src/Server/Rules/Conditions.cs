/*
 * Decides whether a player meets unlock rows, by comparing the account's levels and medals, the
 * records or the owned aircraft with the number in the row. Hold asks Holds for each id, and Holds
 * picks the comparison by the condition's case. Nothing is changed, so checks can be repeated in
 * any order.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Rules;

/// <summary>Checks whether a player meets the conditions in the rows of Unlocks.</summary>
public sealed class Conditions(AllDataSheet design)
{
    /// <summary>
    /// All conditions must hold; an empty list holds.
    /// </summary>
    public bool Hold(Player player, IEnumerable<long> unlocks) => unlocks.All(unlock => Holds(player, unlock));

    public bool Holds(Player player, long unlock)
    {
        // Id 0 means that nothing is asked.
        if (unlock == 0)
            return true;
        // An id without a row is never met, whereas a row without a condition is met below.
        if (design.Unlocks.GetValueOrDefault(unlock) is not { } row)
            return false;
        Account account = player.Account;
        UnlockType? asked = row.UnlockCondition;
        // Cases without a line of their own compare the deed's counter, kept under the case's
        // number, with Goal. With a goal of 5, a count of 4 fails and 5 holds.
        return asked?.CatCase switch
        {
            null or UnlockType.CatOneofCase.None => true,
            UnlockType.CatOneofCase.PlayerLV => account.Level >= asked.PlayerLV,
            UnlockType.CatOneofCase.TechnologyCenterLV => account.TechnologyCenter >= asked.TechnologyCenterLV,
            UnlockType.CatOneofCase.StageID => player.Records[Record.StageWins, asked.StageID] > 0,
            UnlockType.CatOneofCase.MRR => Medals(account, asked.MRR.Rank) >= asked.MRR.Num,
            UnlockType.CatOneofCase.CommissionLV => account.Commission >= asked.CommissionLV,
            UnlockType.CatOneofCase.SeasonLV => account.SeasonLV >= asked.SeasonLV,
            UnlockType.CatOneofCase.AirplaneTier =>
                Count(player, aircraft => aircraft.Tier == asked.AirplaneTier.Tier) >= asked.AirplaneTier.Num,
            UnlockType.CatOneofCase.AirplaneKind =>
                Count(player, aircraft => aircraft.Series == asked.AirplaneKind.Series && aircraft.Version == asked.AirplaneKind.Version)
                >= asked.AirplaneKind.Num,
            UnlockType.CatOneofCase.CompleteTier => OwnsAll(player, (Tier)asked.CompleteTier),
            _ => player.Records[Record.Deed, (long)asked.CatCase] >= Goal(unlock),
        };
    }

    /// <summary>The number that a condition needs; 0 for conditions without one.</summary>
    public long Goal(long unlock) => design.Unlocks.GetValueOrDefault(unlock)?.UnlockCondition?.Goal ?? 0;

    /// <summary>
    /// Any rank other than gold and silver reads the copper count.
    /// </summary>
    public static int Medals(Account account, MedalRank rank) => rank switch
    {
        MedalRank.Gold => account.MedalGold,
        MedalRank.Silver => account.MedalSilver,
        _ => account.MedalCopper,
    };

    private bool OwnsAll(Player player, Tier tier)
    {
        HashSet<long> owned = [.. player.All<AirplaneEntity>(player.Account.AirplaneBackpack).Select(aircraft => aircraft.Template)];
        long[] wanted = [.. design.Airplanes.Where(row => row.Value.Tier == tier).Select(row => row.Key)];
        // All is true for an empty list, so a tier without aircraft needs the check of the length.
        return wanted.Length > 0 && wanted.All(owned.Contains);
    }

    /// <summary>
    /// Counts copies, not kinds: three of one template count as 3. Aircraft without a design row
    /// are skipped.
    /// </summary>
    private int Count(Player player, Func<Airplane, bool> isWanted) =>
        player.All<AirplaneEntity>(player.Account.AirplaneBackpack)
            .Count(owned => design.Airplanes.GetValueOrDefault(owned.Template) is { } row && isWanted(row));
}
