using System.Text.Json;
using Zentor.Design;

namespace Zentor.Networking;

/// <summary>
/// Which of the season's missions can still be done. Used by servers and client, so that windows count on no mission that never comes.
/// </summary>
public static class PossibleMissions
{
    /// <summary>
    /// False when less is left to do than the mission asks for: the workshop and the parts of aircraft have a last level and a number
    /// of slots, the bar's pilots have a last star, and all pilots a last level. Legends who haven't joined can't be trained,
    /// and nobody knows when they will.
    /// </summary>
    public static bool CanDo(this Account account, AllDataSheet design, SeasonMission mission) => mission.MissionCondition switch
    {
        MissisonConditionType.MtechnologyItem => StepsLeft(account, design) >= mission.MissionNumber,
        MissisonConditionType.MairplaneUpgrade => LevelsLeft(account, design) >= mission.MissionNumber,
        MissisonConditionType.MinstallComponents => SlotsLeft(account, design) >= mission.MissionNumber,
        MissisonConditionType.Mdrink => account.AffectionLeft(design) >= mission.MissionNumber * design.GameConfigs.WineTacit,
        MissisonConditionType.MgiveGift => account.AffectionLeft(design) >= mission.MissionNumber * design.GameConfigs.CommonGiftTacit,
        MissisonConditionType.MwingmenTraining => design.Wingmen.Any(pilot =>
            Known(account, pilot.Key) is { Star: > 0 } known ? known.Lv < pilot.Value.MaxLV : pilot.Value is { BarScore: > 0, MaxLV: > 1 }),
        _ => true,
    };

    /// <summary>The battle items that the player has, with their levels.</summary>
    public static Dictionary<long, int> BattleItemLevels(this Account account) =>
        account.BattleItems.Length == 0 ? [] : JsonSerializer.Deserialize<Dictionary<long, int>>(account.BattleItems)!;

    /// <summary>Steps that are left in the workshop, also those of things that the player doesn't have yet.</summary>
    private static long StepsLeft(Account account, AllDataSheet design)
    {
        IEnumerable<Skillinfo> tracks = design.BattleItems.Values.SelectMany(item => item.UpgradeSkill.Take(1))
            .Concat(design.SpecialEquipments.Values.SelectMany(equipment => equipment.UpgradeSkill.Take(1)));
        IEnumerable<int> taken = account.BattleItemLevels().Values
            .Concat(Owned<SpecialEquipmentEntity>(account, account.SpEquipBackpack).Select(equipment => equipment.Lv));
        return tracks.Sum(track => track.MaxLV - 1) - taken.Sum(level => level - 1);
    }

    private static long LevelsLeft(Account account, AllDataSheet design) => LeftOnAircraft(account, design,
        row => AirplaneParts.All.Sum(part => Math.Max(0, row.TrackOf(part).Count - 1)),
        aircraft => AirplaneParts.All.Sum(part => aircraft.LevelOf(part) - 1));

    private static long SlotsLeft(Account account, AllDataSheet design) => LeftOnAircraft(account, design,
        row => AirplaneParts.All.SelectMany(row.TrackOf).Sum(level => level.Slot is { } room ? room.C + room.R + room.E : 0),
        aircraft =>
        {
            AirplaneSlots slots = AirplaneSlots.Parser.ParseFrom(Convert.FromBase64String(aircraft.SlotPData));
            return AirplaneParts.All.SelectMany(slots.SlotsOf)
                .Sum(level => level.Common.Concat(level.Rare).Concat(level.Epic).Count(component => component != 0));
        });

    /// <summary>
    /// What is left to do on all aircraft, also on those that the player doesn't have yet.
    /// Nobody has to buy one twice for a mission, or to take components out.
    /// </summary>
    private static long LeftOnAircraft(Account account, AllDataSheet design, Func<Airplane, long> all, Func<AirplaneEntity, long> done)
    {
        ILookup<long, AirplaneEntity> owned = Owned<AirplaneEntity>(account, account.AirplaneBackpack)
            .ToLookup(aircraft => aircraft.Template);
        return design.Airplanes.Sum(row =>
            owned.Contains(row.Key) ? owned[row.Key].Sum(aircraft => all(row.Value) - done(aircraft)) : all(row.Value));
    }

    /// <summary>
    /// The affection that the bar's pilots lack until their last stars.
    /// At 0 nobody there takes a drink any more, and new guests bring nothing.
    /// </summary>
    public static long AffectionLeft(this Account account, AllDataSheet design) =>
        design.Wingmen.Where(pilot => pilot.Value.BarScore > 0).Sum(pilot =>
        {
            WingmanEntity? known = Known(account, pilot.Key);
            return Math.Max(0, pilot.Value.StarInfo.Skip(known?.Star ?? 0).Sum(star => star.STU) - (known?.SExp ?? 0));
        });

    private static WingmanEntity? Known(Account account, long pilot) =>
        Owned<WingmanEntity>(account, account.WingmanBackpack).FirstOrDefault(one => one.Template == pilot);

    private static IEnumerable<T> Owned<T>(Account account, IReadOnlyList<CoreID>? list) where T : CoreObject =>
        (list ?? []).Select(one => account.Store.findCoreObject(new CoreID(typeof(T).Name, one.ID))).OfType<T>();
}
