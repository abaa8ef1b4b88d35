/*
 * Turns experience into levels and hands out what the levels bring. Players and pilots share
 * Raise, which reads their needs from different ranges of Upgrades; the technology centre has its
 * own table and loop, and OpenTechnology follows each of its levels.
 */
using System.Text.Json;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Rules;

/// <summary>Experience and level rewards of the player, of pilots and of the technology centre.</summary>
public sealed class Levels(AllDataSheet design, Items items)
{
    /// <summary>
    /// Takes the last row that isn't above the level, so the rows must be sorted by level: with
    /// rows for 1, 5 and 10, level 7 uses row 5.
    /// </summary>
    public int MaximumEnergy(int level) =>
        (int)(design.GameConfigs?.Level2ActionPointMax.LastOrDefault(row => row.Level <= level)?.MaximumActionPoint ?? 0);

    public void AddPlayerExp(Player player, int exp)
    {
        Account account = player.Account;
        (int level, int rest) = Raise(account.Level, account.Exp, exp, int.MaxValue,
            ZDefine.TABLE_PLAYER_EXP_START_INDEX, value => value.PlayerExp);
        // Several levels can be gained at once, and each pays its own row. The account must keep
        // the old level until the loop is done. Energy may rise above the maximum here.
        for (int reached = account.Level + 1; reached <= level; reached++)
        {
            account.PropertyPoint += (int)(design.GameConfigs?.PropertyPointGet ?? 0);
            account.ActionPoint += (int)(design.GameConfigs?.Level2ActionPointMax.LastOrDefault(row => row.Level <= reached)?.LevelUp ?? 0);
        }

        if (level != account.Level)
        {
            account.Level = level;
            account.MaximumActionPoint = MaximumEnergy(level);
        }

        account.Exp = rest;
    }

    /// <summary>The level that a pilot can reach with his stars.</summary>
    public int HighestLevel(WingmanEntity pilot) => (int)Math.Min(
        design.Wingmen.GetValueOrDefault(pilot.Template)?.MaxLV ?? 1,
        design.GameConfigs?.GetPilotLevelMax(pilot.Star) ?? 1);

    /// <returns>Whether that brought the pilot to his best: the highest level of all.</returns>
    public bool AddPilotExp(WingmanEntity pilot, int exp)
    {
        int before = pilot.Lv;
        (pilot.Lv, pilot.Exp) = Raise(pilot.Lv, pilot.Exp, exp, HighestLevel(pilot),
            ZDefine.TABLE_WINGMAN_EXP_START_INDEX, value => value.WingmanExp);
        // True only for the call that lifts him to MaxLV. A pilot held back by his stars gives
        // false, and so does one who was already there.
        return pilot.Lv > before && pilot.Lv >= design.Wingmen.GetValueOrDefault(pilot.Template)?.MaxLV;
    }

    public void AddTechnologyExp(Player player, int exp)
    {
        Account account = player.Account;
        account.TechnologyExp += exp;
        // With needs of 100 and 200, 350 points lift level 1 to level 3 and leave 50. A missing
        // row or a need of 0 ends the climb, and the remaining points are kept.
        while (design.TechnologyCenters.GetValueOrDefault(ZDefine.TABLE_TECH_EXP_START_INDEX + account.TechnologyCenter)
            is { NextLVExp: > 0 } row && account.TechnologyExp >= row.NextLVExp)
        {
            account.TechnologyExp -= (int)row.NextLVExp;
            account.TechnologyCenter++;
            OpenTechnology(player);
        }
    }

    /// <summary>Gives the player the rewards of the technology centre's levels that are still missing.</summary>
    public void OpenTechnology(Player player)
    {
        TechnologyCenter[] reached = [.. Enumerable.Range(1, (int)player.Account.TechnologyCenter)
            .Select(level => design.TechnologyCenters.GetValueOrDefault(ZDefine.TABLE_TECH_EXP_START_INDEX + level))
            .OfType<TechnologyCenter>()];
        foreach (long equipment in reached.SelectMany(row => row.SpecialEquipmentID))
            items.AddSpecialEquipment(player, equipment);
        Dictionary<long, int> boosters = player.Account.BattleItemLevels();
        // Count has to visit every id, because TryAdd does the adding; Any would stop after the
        // first new booster. Boosters already owned keep their level.
        if (reached.SelectMany(row => row.BattleItemID).Count(id => boosters.TryAdd(id, 1)) > 0)
            player.Account.BattleItems = JsonSerializer.Serialize(boosters);
    }

    /// <summary>Adds experience. Row "start + L" of Upgrades has the need of level L. At the highest level the rest is lost.</summary>
    private (int Level, int Exp) Raise(int level, int exp, int more, int highest, long start, Func<UpgradeValue, long> need)
    {
        long left = (long)exp + more;
        // A need of 0 would never use up the points, and without a next row there is no level to
        // reach; both end the climb.
        while (level < highest && design.Upgrades.GetValueOrDefault(start + level)?.UpgradeValue is { } value
            && need(value) is var needed and > 0 && left >= needed
            && design.Upgrades.ContainsKey(start + level + 1))
        {
            left -= needed;
            level++;
        }

        // When the climb ends for lack of points, the rest is below the need anyway. Otherwise it
        // is cut to one less: 500 left at a need of 200 becomes 199.
        long full = design.Upgrades.GetValueOrDefault(start + level)?.UpgradeValue is { } last ? need(last) : 0;
        return (level, (int)Math.Min(left, Math.Max(full - 1, 0)));
    }
}
