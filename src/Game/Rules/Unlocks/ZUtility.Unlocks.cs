/*
 * Checks unlock conditions against the account and words them as hints for the player. ConditionOf
 * turns an unlock id into its condition, and the kind of that condition, CatCase, then selects the
 * comparison in IsUnlockIDPassed or the text in GetUnlockHint. Only some kinds can be decided
 * here; the others count as not met and have no hint, and CheckKnown logs those that shouldn't
 * have been asked for. IsSystemUnlocked stands apart: it evaluates no condition and only looks for
 * the system in the account's list.
 */
using Zentor.Core;
using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Networking;
using Case = Zentor.Design.UnlockType.CatOneofCase;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <param name="id">A row of the sheet SystemUnlock.</param>
    public static bool IsSystemUnlocked(long id) => id > 0 && ZClient.Account?.SystemUnlocks?.Any(system => system.ID == id) == true;

    /// <summary>True when the condition with this id is met.</summary>
    public static bool IsUnlockIDPassed(long unlockID)
    {
        // An unknown id counts as not met, so a wrong reference in a sheet keeps things locked.
        // ConditionOf has already logged it.
        if (ConditionOf(unlockID) is not { } condition)
            return false;
        switch (condition.CatCase)
        {
            // A row without a condition ends here too, because ConditionOf gives it an empty one.
            case Case.None:
                return true;
            case Case.PlayerLV:
                return CheckUnlockConditionPlayerLV(condition);
            case Case.TechnologyCenterLV:
                return CheckUnlockConditoinTechnologyCenterLv(condition);
            case Case.CommissionLV:
                return CheckUnlockConditoinCommissionLv(condition);
            case Case.AirplaneTier:
                return CheckUnlockConditoinAirplaneTier(condition);
            // Kinds such as StageID aren't evaluated here and give false even if the player has
            // done what they ask.
            default:
                CheckKnown(condition.CatCase, unlockID);
                return false;
        }
    }

    /// <summary>
    /// All ids must pass, and an empty list passes. The check stops at the first that fails, so
    /// later invalid ids aren't logged.
    /// </summary>
    public static bool IsUnlockIDPassed(IEnumerable<long> unlockIDs) => unlockIDs.All(IsUnlockIDPassed);

    public static bool CheckUnlockConditionPlayerLV(Design.UnlockType condition) => Account.Level >= condition.PlayerLV;

    public static bool CheckUnlockConditoinTechnologyCenterLv(Design.UnlockType condition) =>
        Account.TechnologyCenter >= condition.TechnologyCenterLV;

    public static bool CheckUnlockConditoinCommissionLv(Design.UnlockType condition) => Account.Commission >= condition.CommissionLV;

    public static bool CheckUnlockConditoinAirplaneTier(Design.UnlockType condition)
    {
        List<ZAircraftData> owned = GetOwnedAircraft();
        // Only aircraft of exactly this tier count. For Tier 3 and Num 2, owned tiers 3, 4 and 3
        // pass, but 3 and 4 don't. Without any aircraft the result is false even for a Num of 0.
        return owned.Count > 0
            && owned.Count(aircraft => aircraft.Design.Tier == condition.AirplaneTier.Tier) >= condition.AirplaneTier.Num;
    }

    /// <summary>What the player still has to do; empty when it isn't known.</summary>
    public static string GetUnlockHint(long unlockID)
    {
        if (ConditionOf(unlockID) is not { } condition)
            return "";
        switch (condition.CatCase)
        {
            case Case.PlayerLV:
                return Format(ZDefine.LOCALIZATION_UNLOCK_HINT_PLAYER_LEVEL, condition.PlayerLV);
            case Case.TechnologyCenterLV:
                return Format(ZDefine.LOCALIZATION_UNLOCK_HINT_TECH_LEVEL, condition.TechnologyCenterLV);
            case Case.CommissionLV:
                return Format(ZDefine.LOCALIZATION_UNLOCK_HINT_TECH_LEVEL, GetCurrentRankName(condition.CommissionLV));
            // A condition of kind None also ends here and gives an empty hint. GetSystemUnlockHint
            // words StageID itself before it would call this method.
            default:
                CheckKnown(condition.CatCase, unlockID);
                return "";
        }
    }

    /// <summary>The number that the condition requires; -1 when it has none.</summary>
    public static long GetUnlockIDValue(long unlockID) => ConditionOf(unlockID)?.Goal ?? -1;

    private static Design.UnlockType? ConditionOf(long unlockID)
    {
        // An existing row without a condition becomes an empty one, so that null is left to mean
        // an unknown id only.
        if (Sheets.Unlocks.TryGetValue(unlockID, out Design.Unlock? row))
            return row.UnlockCondition ?? new Design.UnlockType();
        Log.Error($"Invalid unlock ID {unlockID}");
        return null;
    }

    /// <summary>Logs conditions that only the server can check and that shouldn't be asked for here.</summary>
    private static void CheckKnown(Case kind, long unlockID)
    {
        // The IsDefined test also catches a number that this enum has no name for. This only logs;
        // each caller chooses its own result afterwards.
        if (kind is Case.LoginDay or Case.Collateral or Case.PVPNumber or Case.DispatchNumber or Case.TryoutNumber || !Enum.IsDefined(kind))
            Log.Error($"Invalid cat case {kind} in unlock ID {unlockID}");
    }

    private static string Format(long text, object value) => LocalizationManager.Format(text, value);
}
