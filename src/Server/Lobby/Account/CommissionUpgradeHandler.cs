/*
 * Promotes the player by one rank. Handle finds the present and the next rank by Index, and the
 * present one's row says what the promotion takes: reputation, medals and further unlock
 * conditions. These are compared but not spent. The new rank's skills are then added to the
 * player.
 */
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>The next rank, for reputation and for the medals that the present one asks for.</summary>
public sealed class CommissionUpgradeHandler(AllDataSheet design, Conditions conditions, SystemUnlocks systems, Items items)
    : IPlayerHandler<NetCommissionUpgrade, NetCommissionUpgradeAck>
{
    public RESULT Handle(Player player, NetCommissionUpgrade request, ref NetCommissionUpgradeAck ack)
    {
        if (!systems.IsOpen(player, ZDefine.SYSTEM_UNLOCK_ID_PROMOTION))
            return RESULT.ERROR_NO_UNLOCK;
        Account account = player.Account;
        Commission? present = design.Commissions.Values.FirstOrDefault(rank => rank.Index == account.Commission);
        // The lowest higher index, not Index + 1, so gaps are allowed: with ranks 3, 5 and 6, rank
        // 3 leads to 5.
        Commission? next = design.Commissions.Values.Where(rank => rank.Index > account.Commission).MinBy(rank => rank.Index);
        if (present is null || next is null || present.NextLVReputation < 0)
            return RESULT.ERROR_MAX_LEVEL;
        // Medal conditions are left out of the last check because AreEnough has compared the
        // medals already.
        if (account.Reputation < present.NextLVReputation
            || !Promotions.AreEnough(design.MedalsFor(present), account.MedalGold, account.MedalSilver, account.MedalCopper)
            || !conditions.Hold(player, present.UnlockID.Where(id => !IsMedal(id))))
        {
            return RESULT.ERROR_RANK_DEFICIENT;
        }

        account.Commission = next.Index;
        foreach (long skill in next.SkillID)
            items.AddSkill(player, skill);
        return RESULT.SUCCEED;
    }

    /// <summary>
    /// An ID without a row in Unlocks doesn't count as a medal, so Conditions still has to judge
    /// it.
    /// </summary>
    private bool IsMedal(long unlock) => design.Unlocks.GetValueOrDefault(unlock)?.UnlockCondition?.MRR is not null;
}
