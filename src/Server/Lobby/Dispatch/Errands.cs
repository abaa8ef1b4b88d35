/*
 * Keeps the player's list of errands filled and works out their state and luck. Of adds missions
 * up to the configured number, and Renew gives a mission a fresh row with drawn labels and tiers.
 * The state isn't stored: StatusOf derives it from the finish time and the clock. HasLuck compares
 * one random number with ChanceOf, which reads the labels and tiers back from their
 * comma-separated text through Numbers.
 */
using System.Globalization;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Lobby;

/// <summary>Dispatch missions: chooses those on offer and calculates a team's chance of an extra reward.</summary>
public sealed class Errands(AllDataSheet design, GameClock clock, Random random)
{
    /// <summary>All that the player may send a team on, made up to their number.</summary>
    public DispatchEntity[] Of(Player player)
    {
        List<DispatchEntity> missions = [.. player.All<DispatchEntity>(player.Account.DispatchBackpack)];
        int count = missions.Count;
        while (missions.Count < design.GameConfigs.MaximumDispatchTask && design.Dispatch.Count > 0)
        {
            var mission = player.Add<DispatchEntity>();
            Renew(player, mission, missions);
            // Added at once, so that the next round of the loop sees this row as taken.
            missions.Add(mission);
        }

        // The account is written only if a mission was added.
        if (missions.Count != count)
            player.Account.DispatchBackpack = [.. missions.Select(mission => mission.ID)];
        return [.. missions];
    }

    /// <summary>The numbers of all aircraft and pilots on errands.</summary>
    public static HashSet<long> Crews(Player player) =>
        [.. player.All<DispatchEntity>(player.Account.DispatchBackpack)
            .SelectMany(one => (one.OnDutyAirplane ?? []).Concat(one.OnDutyWingman ?? [])).Select(id => id.ID)];

    /// <summary>Replaces an errand by another one. No two on offer have the same row, by which the window tells them apart.</summary>
    public void Renew(Player player, DispatchEntity mission) =>
        Renew(player, mission, player.All<DispatchEntity>(player.Account.DispatchBackpack));

    /// <summary>
    /// Takes the list as a parameter because Of renews missions that the account's backpack doesn't
    /// hold yet.
    /// </summary>
    private void Renew(Player player, DispatchEntity mission, IEnumerable<DispatchEntity> offered)
    {
        // The mission's own row counts as present too, so a swap brings a different one while
        // there are others.
        HashSet<long> present = [.. offered.Append(mission).Select(one => one.Template)];
        long[] others = [.. design.Dispatch.Keys.Where(row => !present.Contains(row))];
        // With fewer rows than places a repeated row is better than none.
        if (others.Length == 0)
            others = [.. design.Dispatch.Keys];
        // A row without a level range, or with a Max of 0, suits every level; both ends of a range
        // belong to it.
        long[] fitting = [.. others.Where(row => design.Dispatch[row].PlayerLV is not { Max: > 0 } level
            || (player.Account.Level >= level.Min && player.Account.Level <= level.Max))];
        // If no row suits the level, the range is ignored, as the draw below needs at least one
        // entry.
        if (fitting.Length == 0)
            fitting = others;
        mission.Template = fitting[random.Next(fitting.Length)];
        Dispatch errand = design.Dispatch[mission.Template];
        mission.Labels = Draw(errand.LabelScope, errand.Number);
        mission.Tiers = Draw(errand.TierScope, errand.Number);
        // An empty crew and a finish time of 0 put the mission back on standby and free its
        // aircraft and pilots.
        mission.OnDutyAirplane = mission.OnDutyWingman = [];
        mission.Finish_TS = 0;
        mission.ExtraReward = false;
    }

    /// <summary>
    /// 0 means not started; a finish time equal to now already counts as done.
    /// </summary>
    public eDispatchStatus StatusOf(DispatchEntity mission) =>
        mission.Finish_TS == 0 ? eDispatchStatus.eDispatchStatus_Standby
        : mission.Finish_TS > clock.Now ? eDispatchStatus.eDispatchStatus_Countdown
        : eDispatchStatus.eDispatchStatus_CanReport;

    /// <summary>
    /// Empty entries are skipped, so "3,,7" gives 3 and 7 and an empty text gives no numbers.
    /// Anything else that isn't a number throws.
    /// </summary>
    public static int[] Numbers(string list) =>
        [.. list.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(number => int.Parse(number, CultureInfo.InvariantCulture))];

    /// <summary>
    /// NextDouble stays below 1, so a chance of 1 always wins and a chance of 0 never does.
    /// </summary>
    public bool HasLuck(DispatchEntity mission, AirplaneEntity[] aircraft, WingmanEntity[] pilots) =>
        random.NextDouble() < ChanceOf(mission, aircraft, pilots);

    /// <summary>A team's chance of an extra reward, from 0; 1 and more is certain. The client calculates the same.</summary>
    public double ChanceOf(DispatchEntity mission, AirplaneEntity[] aircraft, WingmanEntity[] pilots)
    {
        Dispatch errand = design.Dispatch[mission.Template];
        int[] labels = Numbers(mission.Labels), tiers = Numbers(mission.Tiers);
        double chance = 0;
        // Aircraft, pilot, label and tier are matched by place, so there must be a pilot for each
        // aircraft. With scores of 0.01 a part level, 0.02 a pilot level and 0.1 for a pair, part
        // levels of 12 in all, a pilot of level 5 and equal labels add 0.12 + 0.1 + 0.1 = 0.32.
        for (int i = 0; i < aircraft.Length; i++)
        {
            Airplane row = design.Airplanes[aircraft[i].Template];
            chance += errand.AirplaneScore * AirplaneParts.All.Sum(part => aircraft[i].LevelOf(part));
            chance += errand.WingmanScore * pilots[i].Lv;
            chance += row.Label == design.Wingmen[pilots[i].Template].Label ? errand.PairScore : 0;
            chance += (int)row.Label == labels.ElementAtOrDefault(i) ? errand.LableScore : 0;
            chance += (int)row.Tier == tiers.ElementAtOrDefault(i) ? errand.LableScore : 0;
        }

        return chance;
    }

    /// <summary>
    /// Draws with repetition, so 3 places may become "2,5,2". An empty scope gives a 0 for each
    /// place.
    /// </summary>
    private string Draw<T>(IReadOnlyList<T> scope, long count) where T : Enum =>
        string.Join(',', Enumerable.Range(0, (int)count)
            .Select(_ => scope.Count == 0 ? 0 : Convert.ToInt32(scope[random.Next(scope.Count)], CultureInfo.InvariantCulture)));
}
