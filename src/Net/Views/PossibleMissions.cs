using System.Text.Json;
using Zentor.Design;

namespace Zentor.Networking;

/// <summary>Which of the season's missions can still be done. Used by servers and client, so that windows count on no mission that never comes.</summary>
public static class PossibleMissions
{
    /// <summary>
    /// False when less is left to do than the mission asks for: the workshop has a last level, the bar's pilots have a last star, and all pilots a
    /// last level.
    /// </summary>
    public static bool CanDo(this Account account, AllDataSheet design, SeasonMission mission) => mission.MissionCondition switch
    {
        MissisonConditionType.MtechnologyItem => StepsLeft(account, design) >= mission.MissionNumber,
        MissisonConditionType.Mdrink => AffectionLeft(account, design) >= mission.MissionNumber * design.GameConfigs.WineTacit,
        MissisonConditionType.MgiveGift => AffectionLeft(account, design) >= mission.MissionNumber * design.GameConfigs.CommonGiftTacit,
        MissisonConditionType.MwingmenTraining => design.Wingmen.Any(pilot => (Known(account, pilot.Key)?.Lv ?? 1) < pilot.Value.MaxLV),
        _ => true,
    };

    /// <summary>The battle items that the player has, with their levels.</summary>
    public static Dictionary<long, int> BattleItemLevels(this Account account) =>
        account.BattleItems.Length == 0 ? [] : JsonSerializer.Deserialize<Dictionary<long, int>>(account.BattleItems)!;

    /// <summary>Steps that are left in the workshop, also those of things that the player doesn't have yet.</summary>
    private static long StepsLeft(Account account, AllDataSheet design)
    {
        IEnumerable<Skillinfo> tracks = design.BattleItems.Values.SelectMany(item => item.UpgradeSkill.Take(1)).Concat(design.SpecialEquipments.Values.SelectMany(equipment => equipment.UpgradeSkill.Take(1)));
        IEnumerable<int> taken = account.BattleItemLevels().Values.Concat(Owned<SpecialEquipmentEntity>(account, account.SpEquipBackpack).Select(equipment => equipment.Lv));
        return tracks.Sum(track => track.MaxLV - 1) - taken.Sum(level => level - 1);
    }

    /// <summary>The affection that the bar's pilots lack until their last stars.</summary>
    private static long AffectionLeft(Account account, AllDataSheet design) => design.Wingmen.Where(pilot => pilot.Value.BarScore > 0).Sum(pilot =>
    {
        WingmanEntity? known = Known(account, pilot.Key);
        return Math.Max(0, pilot.Value.StarInfo.Skip(known?.Star ?? 0).Sum(star => star.STU) - (known?.SExp ?? 0));
    });

    private static WingmanEntity? Known(Account account, long pilot) => Owned<WingmanEntity>(account, account.WingmanBackpack).FirstOrDefault(one => one.Template == pilot);

    private static IEnumerable<T> Owned<T>(Account account, IReadOnlyList<CoreID>? list) where T : CoreObject =>
        (list ?? []).Select(one => account.Store.findCoreObject(new CoreID(typeof(T).Name, one.ID))).OfType<T>();
}
