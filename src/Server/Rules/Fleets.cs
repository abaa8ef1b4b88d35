/*
 * Keeps the formations of a player: a list of Fleet objects for each fleet type and one list of
 * FleetPVP. Both Change methods let Fit bring the number of objects in line, copy the values into
 * them and then store the ids in the account. They don't check ownership; IsOwn does that and has
 * to be asked first for numbers from outside. Number 0 stands for an empty place throughout, and
 * the place in a list matters, because a pilot belongs to the aircraft at the same index.
 */
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Rules;

/// <summary>The player's formations, one list for each purpose.</summary>
public sealed class Fleets
{
    /// <summary>
    /// Places beside the leader, for aircraft and for pilots alike.
    /// </summary>
    public const int Places = 4;

    /// <summary>More than any window can show.</summary>
    public const int Most = 10;

    /// <summary>
    /// Null for a type without a list. The switch in Change stores the same lists, so a new type
    /// needs a case in both.
    /// </summary>
    public static IReadOnlyList<CoreID>? ListOf(Account account, EFleetType type) => type switch
    {
        EFleetType.EFleetType_FleetMain => account.FleetMain,
        EFleetType.EFleetType_FleetInfinity => account.FleetInfinity,
        EFleetType.EFleetType_FleetTotalAttack1 => account.FleetTotalAttack1,
        EFleetType.EFleetType_FleetTotalAttack2 => account.FleetTotalAttack2,
        EFleetType.EFleetType_FleetActivity => account.FleetActivity,
        _ => null,
    };

    /// <summary>The fleet that a stage is flown with.</summary>
    public Fleet? Find(Player player, EFleetType type, int index) =>
        player.All<Fleet>(ListOf(player.Account, type)).ElementAtOrDefault(index);

    /// <summary>A fleet can't start without a leader.</summary>
    public static bool HasLeader(Player player, IReadOnlyList<CoreID>? leader) => player.All<AirplaneEntity>(leader).Any();

    /// <summary>Puts the first aircraft and pilots into every formation.</summary>
    public void AddFirst(Player player)
    {
        long[] aircraft = [.. player.All<AirplaneEntity>(player.Account.AirplaneBackpack).Select(item => item.SerialNumber)];
        long[] pilots = [.. player.All<WingmanEntity>(player.Account.WingmanBackpack).Select(item => item.SerialNumber)];
        if (aircraft.Length == 0)
            return;
        // The first aircraft leads and the others fill the wing. Pilots are cut to the number of
        // wing aircraft: with 3 aircraft and 5 pilots, two pilots are placed. The check above
        // keeps that number from going below 0.
        var fleet = new Fleet_t(
            aircraft[0], First(player.Account.SpEquipBackpack, 0),
            First(player.Account.SkillBackpack, 0), First(player.Account.SkillBackpack, 1),
            Fill(aircraft[1..]), Fill(pilots[..Math.Min(pilots.Length, aircraft.Length - 1)]));
        // All types get the same members, but Fit gives each its own Fleet object.
        for (EFleetType type = 0; type < EFleetType.EFleetTypeMax; type++)
            Change(player, type, [fleet]);
        Change(player, [new FleetPVP_t(fleet.Leader, fleet.LeaderEquipment, fleet.LeaderS1,
            fleet.LeaderS2, fleet.AirplaneList, fleet.WingmanList, 0, 0, [], [])]);
    }

    /// <summary>Whether the player has all these and puts each in one place only.</summary>
    public bool IsOwn(Player player, long leader, long equipment, long skill1, long skill2, long[] aircraft, long[] pilots)
    {
        // An empty place counts as owned, so a fleet without a leader passes here; HasLeader tests
        // that.
        bool Has<T>(long number) where T : CoreObject => number == 0 || player.Find<T>(number) is not null;
        // The order counts: the star check relies on every pilot having been found before it. A
        // pilot with star 0 can't be placed. The leader is compared with the wing, so no aircraft
        // can be in both.
        return aircraft.Length <= Places && pilots.Length <= Places
            && Has<AirplaneEntity>(leader) && Has<SpecialEquipmentEntity>(equipment) && Has<SkillEntity>(skill1) && Has<SkillEntity>(skill2)
            && aircraft.All(Has<AirplaneEntity>) && pilots.All(Has<WingmanEntity>)
            && pilots.All(pilot => pilot == 0 || player.Find<WingmanEntity>(pilot)!.Star > 0)
            && AreDifferent([leader, .. aircraft]) && AreDifferent(pilots) && AreDifferent([skill1, skill2]);
    }

    /// <summary>
    /// Replaces the whole list of this type: fleets beyond the given ones are removed, and an empty
    /// array removes them all.
    /// </summary>
    public void Change(Player player, EFleetType type, Fleet_t[] fleets)
    {
        // The list has one id for each given fleet, each of an object the player has, so the
        // lookup below finds it.
        CoreID[] list = Fit<Fleet>(player, ListOf(player.Account, type), fleets.Length);
        for (int i = 0; i < fleets.Length; i++)
        {
            Fleet_t source = fleets[i];
            Fleet fleet = player.Find<Fleet>(list[i].ID)!;
            fleet.Leader = Numbers(AirplaneEntity.Category, [source.Leader]);
            fleet.LeaderEquipment = source.LeaderEquipment;
            fleet.LeaderS1 = source.LeaderS1;
            fleet.LeaderS2 = source.LeaderS2;
            // Padded with zeros, so the stored list has exactly four places.
            fleet.AirplaneList = Numbers(AirplaneEntity.Category, Fill(source.AirplaneList));
            fleet.WingmanList = Numbers(WingmanEntity.Category, Fill(source.WingmanList));
            fleet.Valid = 1;
        }

        // Fit may have removed and added objects, so the account must get the new ids, or it would
        // keep those of removed fleets.
        Account account = player.Account;
        switch (type)
        {
            case EFleetType.EFleetType_FleetMain: account.FleetMain = list; break;
            case EFleetType.EFleetType_FleetInfinity: account.FleetInfinity = list; break;
            case EFleetType.EFleetType_FleetTotalAttack1: account.FleetTotalAttack1 = list; break;
            case EFleetType.EFleetType_FleetTotalAttack2: account.FleetTotalAttack2 = list; break;
            case EFleetType.EFleetType_FleetActivity: account.FleetActivity = list; break;
        }
    }

    /// <summary>
    /// Works like the other Change, with power and speed in addition.
    /// </summary>
    public void Change(Player player, FleetPVP_t[] fleets)
    {
        CoreID[] list = Fit<FleetPVP>(player, player.Account.FleetPVP, fleets.Length);
        for (int i = 0; i < fleets.Length; i++)
        {
            FleetPVP_t source = fleets[i];
            FleetPVP fleet = player.Find<FleetPVP>(list[i].ID)!;
            fleet.Leader = Numbers(AirplaneEntity.Category, [source.Leader]);
            fleet.LeaderEquipment = source.LeaderEquipment;
            fleet.LeaderS1 = source.LeaderS1;
            fleet.LeaderS2 = source.LeaderS2;
            fleet.AirplaneList = Numbers(AirplaneEntity.Category, Fill(source.AirplaneList));
            fleet.WingmanList = Numbers(WingmanEntity.Category, Fill(source.WingmanList));
            fleet.LPower = (int)source.LeaderPower;
            fleet.LSpeed = (int)source.LeaderSpeed;
            // The numbers are kept as text, in the order of the aircraft; TakeOut relies on that
            // order.
            fleet.PowerList = string.Join(',', source.PowerList);
            fleet.SpeedList = string.Join(',', source.SpeedList);
            fleet.Valid = 1;
        }

        player.Account.FleetPVP = list;
    }

    /// <summary>Empties the places of aircraft that the player parts with.</summary>
    public static void TakeOut(Player player, HashSet<long> aircraft)
    {
        Account account = player.Account;
        for (EFleetType type = 0; type < EFleetType.EFleetTypeMax; type++)
            foreach (Fleet fleet in player.All<Fleet>(ListOf(account, type)))
                (fleet.Leader, fleet.AirplaneList, fleet.WingmanList) = Without(fleet.Leader, fleet.AirplaneList, fleet.WingmanList);
        foreach (FleetPVP fleet in player.All<FleetPVP>(account.FleetPVP))
        {
            // Power and speed are cleared before Without runs, because IsGone needs the old
            // numbers, which Without sets to 0.
            if (IsGone(fleet.Leader?.ElementAtOrDefault(0)))
            {
                fleet.LPower = 0;
                fleet.LSpeed = 0;
            }

            fleet.PowerList = Left(fleet.PowerList, fleet.AirplaneList);
            fleet.SpeedList = Left(fleet.SpeedList, fleet.AirplaneList);
            (fleet.Leader, fleet.AirplaneList, fleet.WingmanList) = Without(fleet.Leader, fleet.AirplaneList, fleet.WingmanList);
        }

        bool IsGone(CoreID? id) => id is { } one && aircraft.Contains(one.ID);

        // Sets the number at the place of a lost aircraft to 0 and keeps the others: "10,20,30"
        // without the second aircraft becomes "10,0,30".
        string Left(string numbers, IReadOnlyList<CoreID>? places) =>
            string.Join(',', numbers.Split(',').Select((number, i) => IsGone((places ?? []).ElementAtOrDefault(i)) ? "0" : number));

        (IReadOnlyList<CoreID>? Leader, IReadOnlyList<CoreID>? Wing, IReadOnlyList<CoreID>? Crew) Without(
            IReadOnlyList<CoreID>? leader, IReadOnlyList<CoreID>? wing, IReadOnlyList<CoreID>? crew)
        {
            // Puts 0 in the place instead of dropping it, so that the later members don't move up
            // to other partners.
            CoreID[] Empty(IReadOnlyList<CoreID>? list, IReadOnlyList<CoreID>? places) =>
                [.. (list ?? []).Select((id, i) => IsGone((places ?? []).ElementAtOrDefault(i)) ? new CoreID(id.Category, 0) : id)];
            // Pilots are judged by the wing: if aircraft 5 goes from wing 5, 6 with pilots 8, 9,
            // what remains is 0, 6 and 0, 9.
            return (Empty(leader, leader), Empty(wing, wing), Empty(crew, wing));
        }
    }

    private static long First(IReadOnlyList<CoreID>? list, int index) => list?.ElementAtOrDefault(index).ID ?? 0;

    /// <summary>
    /// Makes exactly four numbers: 7, 8 becomes 7, 8, 0, 0, and a fifth is dropped.
    /// </summary>
    private static long[] Fill(long[] members) => [.. members.Take(Places), .. Enumerable.Repeat(0L, Math.Max(0, Places - members.Length))];

    private static CoreID[] Numbers(string category, long[] numbers) => [.. numbers.Select(number => new CoreID(category, number))];

    /// <summary>
    /// Zeros are ignored, since several places may be empty: 5, 0, 0 passes and 5, 0, 5 doesn't.
    /// </summary>
    private static bool AreDifferent(long[] numbers) =>
        numbers.Where(number => number != 0).GroupBy(number => number).All(same => same.Count() == 1);

    /// <summary>The ids of the given number of fleets: keeps the present objects, adds missing ones and removes the rest.</summary>
    private static CoreID[] Fit<T>(Player player, IReadOnlyList<CoreID>? present, int count) where T : CoreObject
    {
        // Copied to an array first, because the loop below removes objects from the player.
        T[] fleets = [.. player.All<T>(present)];
        foreach (T surplus in fleets.Skip(count))
            player.Remove(surplus);
        // The first fleets keep their ids. With 1 present and 3 wanted, two are added; with 3
        // present and 1 wanted, the last two are gone by now.
        return
        [
            .. fleets.Take(count).Select(fleet => fleet.ID),
            .. Enumerable.Range(0, Math.Max(0, count - fleets.Length)).Select(_ => player.Add<T>().ID),
        ];
    }
}
