using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Rules;

/// <summary>One step up a track of the sheet Upgrades: leader skills, pilots' skills, special equipment, battle items.</summary>
public sealed class Upgrades(AllDataSheet design, Conditions conditions, Trades trades, Levels levels)
{
    /// <summary>Pays for the step from a level to the next. The caller raises the level when this succeeds.</summary>
    public RESULT Buy(Player player, Skillinfo? track, int level)
    {
        if (track is null || level < 1)
            return RESULT.ERROR_DATA_NOT_EXIST;
        if (level >= track.MaxLV || level >= track.UpgradeID.Count)
            return RESULT.ERROR_MAX_LEVEL;
        if (design.Upgrades.GetValueOrDefault(track.UpgradeID[level - 1]) is not { } step)
            return RESULT.ERROR_DATA_NOT_EXIST;
        if (!conditions.Hold(player, step.UnlockID))
            return RESULT.ERROR_NO_UNLOCK;
        Dictionary<long, int>? cost = trades.CostOf(step.UpgradeCost);
        if (!trades.CanPay(player, cost))
            return RESULT.ERROR_SHORT_OF_RESOURCE;

        trades.Pay(player, cost!);
        if (step.TechnologyExp > 0)
            levels.AddTechnologyExp(player, (int)step.TechnologyExp);
        return RESULT.SUCCEED;
    }
}
