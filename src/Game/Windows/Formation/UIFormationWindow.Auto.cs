/*
 * Builds a whole fleet from one AutoType and replaces the current one.
 * GetAutoFormationTargetAircraft picks up to five aircraft for the stage by the rankings of
 * CommandsOf; GetMaxMightLeaderFormation then takes the leader from them, and GetPairedPilot looks
 * for a pilot for each of the others. Aircraft and pilots are removed from the working lists once
 * used, so that none is placed twice. Keep shows and saves the result once, at the end.
 */
using Zentor.Engine;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using static Zentor.Game.Windows.UIFormationAutoWindow;

namespace Zentor.Game.Windows;

// Fills the fleet automatically: the five best aircraft, the strongest one as the leader, and for the others the best pilots.
public sealed partial class UIFormationWindow
{
    public enum AutoFormationSortingType
    {
        TotalDPS = 0,
        Armor = 1,
        Speed = 2,
    }

    /// <summary>How many aircraft to take with the highest value of one kind.</summary>
    private readonly record struct AutoFormationCmd(AutoFormationSortingType Type, int Count);

    /// <summary>Order in which the places are filled: wingmen and supports in turns.</summary>
    private static readonly int[] _placeOfTeam = [0, 2, 1, 3];

    public void FormationAutoTypeSelected(AutoType type)
    {
        List<ZAircraftData> aircraft = GetAutoFormationTargetAircraft(type);
        if (aircraft.Count == 0)
            return;
        ZFormationInfo leader = GetMaxMightLeaderFormation(aircraft);
        _leaderFormationInfo.Aircraft = leader.Aircraft;
        _leaderFormationInfo.SpEquip = leader.SpEquip;
        _leaderFormationInfo.SkillA = leader.SkillA;
        _leaderFormationInfo.SkillB = leader.SkillB;
        aircraft.Remove(leader.Aircraft!);
        List<ZPilotData> pilots = ZUtility.GetJoinedPilot();
        // Aircraft are taken in the order of the list, not by combat power: with a pilot for each,
        // the first goes to place 0, the second to 2, the third to 1 and the fourth to 3.
        foreach (int place in _placeOfTeam)
        {
            ZAircraftData? next = aircraft.FirstOrDefault();
            ZPilotData? pilot = next == null ? null : GetPairedPilot(next, pilots);
            // A place gets both aircraft and pilot or neither; writing null also clears what was
            // there before.
            _wingmanFormationInfo[place].Aircraft = pilot == null ? null : next;
            _wingmanFormationInfo[place].Pilot = pilot;
            if (pilot == null)
                continue;
            aircraft.Remove(next!);
            pilots.Remove(pilot);
        }

        Keep();
    }

    [BoundInTemplate]
    public void AutoFormationTypeBalance() => FormationAutoTypeSelected(AutoType.Balance);

    [BoundInTemplate]
    public void AutoFormationTypeDefence() => FormationAutoTypeSelected(AutoType.Defence);

    [BoundInTemplate]
    public void AutoFormationTypeAttack() => FormationAutoTypeSelected(AutoType.Attack);

    private async Task ButtonAutoOnClicked() =>
        await UIWindowManager.Instance!.OpenWindow<UIFormationAutoWindow>(window => window.SetConfirmAction(FormationAutoTypeSelected));

    /// <summary>
    /// The counts of a type add up to five, one leader and four wingmen, such as 2 + 1 + 2 for
    /// Balance. The order matters, as an aircraft taken by one command is lost to the next.
    /// </summary>
    private static AutoFormationCmd[] CommandsOf(AutoType type) => type switch
    {
        AutoType.Balance =>
            [new(AutoFormationSortingType.TotalDPS, 2), new(AutoFormationSortingType.Speed, 1), new(AutoFormationSortingType.Armor, 2)],
        AutoType.Defence =>
            [new(AutoFormationSortingType.Armor, 3), new(AutoFormationSortingType.Speed, 1), new(AutoFormationSortingType.Armor, 1)],
        _ => [new(AutoFormationSortingType.TotalDPS, 3), new(AutoFormationSortingType.Speed, 1), new(AutoFormationSortingType.TotalDPS, 1)],
    };

    private static List<ZAircraftData> GetAutoFormationTargetAircraft(AutoType type)
    {
        List<ZAircraftData> pool = ZUtility.GetSelectableAircraftsByStage(StageID), target = [];
        var ranked = new Dictionary<AutoFormationSortingType, ZAircraftData[]>(); // cached, because the values are slow to calculate
        foreach (AutoFormationCmd cmd in CommandsOf(type))
        {
            if (!ranked.TryGetValue(cmd.Type, out ZAircraftData[]? best))
                ranked[cmd.Type] = best = [.. pool.OrderByDescending(aircraft => ValueOf(aircraft, cmd.Type))];
            // Attack takes the three highest TotalDPS, then the fastest of the rest, then the best
            // TotalDPS still left. A pool of fewer than five gives a shorter list.
            target.AddRange([.. best.Except(target).Take(cmd.Count)]);
        }

        return target;
    }

    private static double ValueOf(ZAircraftData aircraft, AutoFormationSortingType type) => type switch
    {
        AutoFormationSortingType.TotalDPS => aircraft.TotalDPS,
        AutoFormationSortingType.Armor => aircraft.ArmorValue,
        _ => aircraft.SpeedValue,
    };

    /// <summary>The strongest leader's team, also for a player with one or no skill.</summary>
    private static ZFormationInfo GetMaxMightLeaderFormation(List<ZAircraftData> aircraft)
    {
        // The two nulls leave at least one pair for the loops: with one skill S the list is S,
        // null, null, and the pairs are S with null, twice, and null with null.
        List<ZSkillData?> skills = [.. ZUtility.GetAllSkillData().Where(skill => skill.Unlocked), null, null];
        var leader = new ZFormationInfo
        {
            SpEquip = ZUtility.GetAllSpEquipData().Where(piece => piece is { Unlocked: true, Might: > 0 }).MaxBy(piece => piece.Might),
        };
        // Starts below 0, so that even a might of 0 sets an aircraft, which the caller needs for
        // its Remove.
        int best = -1;
        foreach (ZAircraftData candidate in aircraft)
            for (int a = 0; a < skills.Count - 1; a++)
                for (int b = a + 1; b < skills.Count; b++)
                {
                    ZUtility.GetLeaderTeamMightAndSpeed(candidate, null, skills[a], skills[b], out int might, out _);
                    // On a tie the earlier pair stays, so for the same aircraft real skills win
                    // over the nulls at the end.
                    if (might <= best)
                        continue;
                    best = might;
                    leader.Aircraft = candidate;
                    leader.SkillA = skills[a];
                    leader.SkillB = skills[b];
                }

        return leader;
    }

    /// <summary>The pilot with whom this aircraft has the highest combat power.</summary>
    private static ZPilotData? GetPairedPilot(ZAircraftData aircraft, List<ZPilotData> pilots)
    {
        ZPilotData? paired = null;
        // Starts at 0, unlike the leader's search: a pilot who gives no might above 0 isn't taken,
        // and a null result leaves the place empty.
        int best = 0;
        foreach (ZPilotData pilot in pilots)
        {
            ZUtility.GetWingmanTeamMightAndSpeed(aircraft, pilot, out int might, out _);
            if (might > best)
            {
                best = might;
                paired = pilot;
            }
        }

        return paired;
    }
}
