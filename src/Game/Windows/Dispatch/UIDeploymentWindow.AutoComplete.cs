/*
 * Assigns free aircraft and pilots to every team of the viewed mission after the player has
 * confirmed. AutoCompleteCheckTeam first makes sure that enough of both are free, then ranks the
 * teams with PriorityOf and serves them in that order. The two sets of serial numbers are shared
 * state: IsFree reads them for all the choosing methods, and each choice is added at once so that
 * the next team can't take it again. Nothing is sent to the server here.
 */
using Zentor.Core;
using Zentor.Game.Rules;
using Zentor.Game.Ui;

namespace Zentor.Game.Windows;

// Fills all teams automatically, beginning with the one for which the player has the best match.
public sealed partial class UIDeploymentWindow
{
    private const long ChosenElsewhere = 810005557;

    // Entities that can't be chosen. The order of the teams still depends on the previous lists.
    private HashSet<long> _OnDutyAirplaneAutoCompleteList = [], _OnDutyPilotAutoCompleteList = [];

    private async Task ButtonAutoCompleteOnClick()
    {
        if (await ZUtility.Ask(ZDefine.LOCALIZATION_DEPLOYMENT_AUTO_COMPLETE_TITLE, ZDefine.LOCALIZATION_DEPLOYMENT_AUTO_COMPLETE_MESSING))
            AutoCompleteCheckTeam();
    }

    private void AutoCompleteCheckTeam()
    {
        // The mission is looked up after the question was answered, so it is the one viewed at
        // that moment.
        if (Viewed is not { IsFree: true } mission)
            return;
        List<ZAircraftData> aircraft = ZUtility.GetOwnedAircraft();
        List<ZPilotData> pilots = ZUtility.GetJoinedPilot();
        IEnumerable<ZDeploymentGridItemData> others = _DeploymentDataList.Where(other => other != mission);
        // Covers sent teams as well as choices in missions not yet sent. The viewed mission is
        // left out, because its own choices are cleared and given out anew.
        HashSet<long> busyAircraft = [.. others.SelectMany(other => other.AirplaneArray)
            .OfType<ZAircraftData>().Select(busy => busy.Entity!.SerialNumber)];
        HashSet<long> busyPilots = [.. others.SelectMany(other => other.PilotArray)
            .OfType<ZPilotData>().Select(busy => busy.Entity!.SerialNumber)];
        // With 10 aircraft owned and 7 in other missions, 3 are free, which is enough for a
        // mission of 3 teams.
        int freeAircraft = aircraft.Count - busyAircraft.Count, freePilots = pilots.Count - busyPilots.Count;
        Log.Info($"AutoComplete Step1:AvailablePilots={freePilots},OnDutyPilotsCount={busyPilots.Count},AvailableAircraft={freeAircraft},OnDutyAircraftCount={busyAircraft.Count}");
        if (freeAircraft < mission.Number || freePilots < mission.Number)
        {
            string hint = LocalizationManager.Format(ZDefine.LOCALIZATION_DEPLOYMENT_AUTO_COMPLETE_FAIL,
                mission.Number, freeAircraft, freePilots);
            // Counts only what the player picked for missions not yet sent, because those picks
            // can still be taken back.
            ZDeploymentGridItemData[] unsent = [.. others.Where(other => other.IsFree)];
            int chosenAircraft = unsent.Sum(other => other.AirplaneArray.Count(one => one != null)),
                chosenPilots = unsent.Sum(other => other.PilotArray.Count(one => one != null));
            if (chosenAircraft + chosenPilots > 0)
                hint += "\n" + LocalizationManager.Format(ChosenElsewhere, chosenAircraft, chosenPilots);
            ZUtility.ShowFloatingWindow(hint, true);
            return;
        }

        // The sort is stable, so teams of equal priority keep their order: priorities 1, 3, 1 give
        // the order 1, 0, 2.
        int[] order = [.. Enumerable.Range(0, mission.Number)
            .OrderByDescending(team => PriorityOf(mission.TypeArray[team], mission.TierArray[team], aircraft, pilots))];
        _OnDutyAirplaneAutoCompleteList = busyAircraft;
        _OnDutyPilotAutoCompleteList = busyPilots;
        // Happens only after the count check, so a failed attempt leaves the player's choices
        // untouched.
        Array.Clear(mission.AirplaneArray);
        Array.Clear(mission.PilotArray);
        foreach (int team in order)
        {
            if (BestAircraft(aircraft, mission.TypeArray[team], mission.TierArray[team]) is not { } plane
                || BestPilot(pilots, mission.TypeArray[team]) is not { } pilot)
            {
                // A choice is null only when nothing at all is free, since Fitting falls back to
                // the whole pool. Later teams would find nothing either.
                break;
            }

            mission.AirplaneArray[team] = plane;
            mission.PilotArray[team] = pilot;
            _OnDutyAirplaneAutoCompleteList.Add(plane.Entity!.SerialNumber);
            _OnDutyPilotAutoCompleteList.Add(pilot.Entity!.SerialNumber);
        }

        mission.UpdateChance();
        Refresh();
    }

    /// <summary>3 when aircraft and pilot match exactly, 0 when nothing matches.</summary>
    private int PriorityOf(int type, int tier, List<ZAircraftData> aircraft, List<ZPilotData> pilots)
    {
        // Type and tier must meet in the same aircraft for 2 or 3. An aircraft with just one of
        // them gives 1, and a fitting pilot alone gives 0.
        List<ZAircraftData> free = aircraft.FindAll(IsFree), ofType = free.FindAll(plane => (int)plane.Design.Label == type);
        if (ofType.Exists(plane => (int)plane.Design.Tier == tier))
            return pilots.Exists(pilot => IsFree(pilot) && (int)pilot.Design.Label == type) ? 3 : 2;
        return ofType.Count > 0 || free.Exists(plane => (int)plane.Design.Tier == tier) ? 1 : 0;
    }

    /// <summary>The aircraft with the highest parts among the best matches. Of equal ones the first in the player's list.</summary>
    private ZAircraftData? BestAircraft(List<ZAircraftData> aircraft, int type, int tier)
    {
        // Type goes before tier. If type 2 and tier 3 are wanted, a free aircraft of type 2 and
        // tier 1 beats one of type 1 and tier 3. Only if no free one has the type does the tier
        // decide among all.
        List<ZAircraftData> pool = Fitting(aircraft.FindAll(IsFree), plane => (int)plane.Design.Label == type);
        return Fitting(pool, plane => (int)plane.Design.Tier == tier).MaxBy(ZDeploymentGridItemData.LevelsOf);
    }

    private ZPilotData? BestPilot(List<ZPilotData> pilots, int type) =>
        Fitting(pilots.FindAll(IsFree), pilot => (int)pilot.Design.Label == type).MaxBy(pilot => pilot.Entity!.Lv);

    /// <summary>
    /// A wish that nobody meets is dropped, so the result is empty only if the input is.
    /// </summary>
    private static List<T> Fitting<T>(List<T> all, Predicate<T> fits) => all.FindAll(fits) is { Count: > 0 } some ? some : all;

    private bool IsFree(ZAircraftData aircraft) => !_OnDutyAirplaneAutoCompleteList.Contains(aircraft.Entity!.SerialNumber);

    private bool IsFree(ZPilotData pilot) => !_OnDutyPilotAutoCompleteList.Contains(pilot.Entity!.SerialNumber);
}
