/*
 * Gives the special equipment and battle items of the player together with their designs, unlock
 * levels, upgrade prices and whether an upgrade is possible now. Special equipment is held as
 * entities in a backpack and is matched to the sheet by template, while battle items come from the
 * account's parsed table, whose keys are design ids written as text. Both kinds share IsUpgradable
 * for the upgrade check and TechnologyLevelOf for the unlock level, each passing in what differs
 * between them.
 */
using System.Globalization;
using Google.Protobuf.Collections;
using Zentor.Core;
using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>All special equipment, owned or not.</summary>
    public static List<ZSpEquipData> GetAllSpEquipData()
    {
        // Indexed once, so that each row of the sheet below finds its entity by design id without
        // another pass through the backpack.
        Dictionary<long, SpecialEquipmentEntity> owned =
            ByTemplate(Account.SpEquipBackpack, SpecialEquipmentEntity.Resolve, piece => piece.Template);
        return [.. Sheets.SpecialEquipments.Select(row =>
            new ZSpEquipData(owned.GetValueOrDefault(row.Key), row.Value, row.Key, owned.ContainsKey(row.Key)))];
    }

    /// <summary>Null for a piece that isn't owned.</summary>
    public static ZSpEquipData? GetSpEquipData(long spEquipEntityID) =>
        spEquipEntityID != 0 && SpecialEquipmentEntity.Resolve(spEquipEntityID) is { Template: not 0 } entity
            ? new ZSpEquipData(entity, GetSpEquipDesign(entity.Template), entity.Template, false) : null;

    /// <summary>
    /// It has no entity, so IsSpEquipUpgradable gives false for it whatever its design is.
    /// </summary>
    public static ZSpEquipData GetDummySpEquipData(long spEquipDesignID) =>
        new(null, GetSpEquipDesign(spEquipDesignID), spEquipDesignID, false);

    public static SpecialEquipment? GetSpEquipDesign(long spEquipDesignID)
    {
        // Unlike GetSpEquipUpgradeCost, which handles an unknown id silently, this logs it before
        // it returns null.
        if (Sheets.SpecialEquipments.TryGetValue(spEquipDesignID, out SpecialEquipment? design))
            return design;
        Log.Error($"Invalid special equipment design ID {spEquipDesignID}");
        return null;
    }

    /// <summary>Technology level that unlocks the equipment; 0 for none.</summary>
    public static long GetSpEquipUnlockLevel(long spEquipDesignID) => TechnologyLevelOf(spEquipDesignID, row => row.SpecialEquipmentID);

    /// <inheritdoc cref="GetSpEquipUnlockLevel"/>
    public static long GetBattleItemUnlockLevel(long battleItemDesignID) => TechnologyLevelOf(battleItemDesignID, row => row.BattleItemID);

    /// <summary>Price of the upgrade from this level.</summary>
    public static ZGiveCostData? GetSpEquipUpgradeCost(long spEquipDesignID, int level) =>
        Sheets.SpecialEquipments.TryGetValue(spEquipDesignID, out SpecialEquipment? design)
        && design.UpgradeSkill.FirstOrDefault() is { } track && level >= 1 && level <= track.UpgradeID.Count
            ? GetGiveCostDataOfUpgrade(track.UpgradeID[level - 1])
            : new ZGiveCostData();

    /// <summary>
    /// The level comes from the entity, so null data and a piece without an entity both give false
    /// before any condition or price is looked at.
    /// </summary>
    public static bool IsSpEquipUpgradable(ZSpEquipData? seData) => seData?.Entity is { } entity && IsUpgradable(seData, entity.Lv);

    /// <summary>In the order in which the account holds them.</summary>
    public static List<ZBattleItemData> GetOwnedBattleItem()
    {
        var owned = new List<ZBattleItemData>();
        // Only the key is used here. One that isn't a whole number is logged and left out, and the
        // rest of the list is still built.
        foreach ((string name, _) in Account.GetParsedBattleItem())
            if (long.TryParse(name, CultureInfo.InvariantCulture, out long id))
                owned.Add(BattleItemOf(id));
            else
                Log.Error($"Can not convert {name} to battle item design ID (long)");
        return owned;
    }

    /// <summary>Null for one that the player doesn't have.</summary>
    public static ZBattleItemData? GetBattleItemData(long battleItemDesignID) =>
        Account.GetParsedBattleItem().ContainsKey(battleItemDesignID.ToString(CultureInfo.InvariantCulture))
            ? BattleItemOf(battleItemDesignID) : null;

    /// <summary>
    /// Battle items have no entity to read; the data object itself supplies the current level.
    /// </summary>
    public static bool IsBattleItemUpgradable(ZBattleItemData? biData) => biData != null && IsUpgradable(biData, biData.GetCurLevel());

    /// <summary>
    /// An item that the player doesn't have becomes null in the lookup and so gives false.
    /// </summary>
    public static bool IsBattleItemUpgradable(long battleItemDesignID) => IsBattleItemUpgradable(GetBattleItemData(battleItemDesignID));

    /// <summary>Sum of the levels of all special equipment.</summary>
    public static int GetRDLevel() => (Account.SpEquipBackpack ?? []).Sum(id => SpecialEquipmentEntity.Resolve(id.ID)?.Lv ?? 0);

    /// <summary>True when it is unlocked, below its highest level, and the player can pay the upgrade.</summary>
    private static bool IsUpgradable(ZUpgradeData data, int level) =>
        level != data.GetMaxLevel() && data.GetUpgradeDesign(level) is { } upgrade
        && IsUnlockIDPassed(upgrade.UnlockID) && IsUpgradeConsumedItemEnough(data.GetUpgradeDesignID(level));

    /// <summary>
    /// The selector names the column to search, which lets one loop serve both special equipment
    /// and battle items.
    /// </summary>
    private static long TechnologyLevelOf(long id, Func<TechnologyCenter, RepeatedField<long>> listOf)
    {
        // The first row that lists the id ends the search, so an id should stand in one level
        // only, or the result depends on the order of the sheet.
        foreach ((long row, TechnologyCenter level) in Sheets.TechnologyCenters)
            if (listOf(level).Contains(id))
                return row - ZDefine.TABLE_TECH_EXP_START_INDEX; // level 3 has the row 15000003
        // No level has the id in its list. Callers can't tell an unknown id from one that needs no
        // level.
        return 0;
    }

    private static ZBattleItemData BattleItemOf(long id)
    {
        // An unknown id is only logged: the caller still gets an object, with a null design, so an
        // owned item doesn't vanish from the list.
        if (!Sheets.BattleItems.TryGetValue(id, out BattleItem? design))
            Log.Error($"Invalid battle item design ID {id}");
        return new ZBattleItemData(design, id);
    }
}
