/*
 * Logs how flights begin and end, with the kind of flight, the team and the result. The public
 * methods look up mission and team through FindFlight or FindPVPTeam, log nothing but a warning
 * when that fails, and pass the result to LogMissionStartedRaw or LogMissionEndedRaw, which both
 * build on Describe. The start stores a new id through SaveManager and the end reads it back, so a
 * start has to come first; a story's end event has an empty id instead. A successful end also
 * calls LogResourceFlow, which needs an account snapshot made before the request.
 */
using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using Zentor.Battle;
using Zentor.Core;
using Zentor.Game.Client;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Platform;

// Events for stages and arena battles: one at the start and one at the end, with the same id.
public sealed partial class QVAnalytics
{
    /// <summary>
    /// There is one entry for all flights, so a new start replaces the id of the one before.
    /// </summary>
    private const string MissionIDKey = "Analytics.missionId";
    private const string TestFlight = "test_flight", Story = "story";
    /// <summary>
    /// The position is the region digit of the stage id, see ResolveMissionTypes, so the order must
    /// not change.
    /// </summary>
    private static readonly string[] _CampaignSubTypes = ["sea", "desert", "canyons", "northern_expedition"];
    /// <summary>
    /// The position is the place in the team. The names are parameter names too, and get the
    /// endings _level and _plane in Describe.
    /// </summary>
    private static readonly string[] _slots = ["wingman_1", "wingman_2", "support_1", "support_2"];

    /// <summary>What kind of flight it is.</summary>
    public sealed record Mission(string Type, string SubType = "", string Level = "", int Difficulty = 0);

    /// <summary>The team: the leader's aircraft, then pilots and aircraft in the order of their places.</summary>
    public sealed record Team(IReadOnlyList<CoreID> Leader, IReadOnlyList<CoreID> Pilots, IReadOnlyList<CoreID> Aircraft)
    {
        /// <summary>
        /// Stands for a flight that needs no fleet. It differs from null, which means that the
        /// fleet wasn't found and leads to a warning.
        /// </summary>
        public static readonly Team None = new([], [], []);
    }

    public static void LogMissionStarted(long stageID, EFleetType fleetType, int fleetIndex)
    {
        // The pattern matches only when the result isn't null. FindFlight has already logged the
        // reason otherwise.
        if (FindFlight(stageID, fleetType, fleetIndex) is var (mission, team))
            LogMissionStartedRaw(mission, team);
    }

    public static void LogMissionEndedSuccess(
        long stageID, EFleetType fleetType, int fleetIndex, int reputation, int grade, int totalKill, int totalMileage, object? header)
    {
        if (FindFlight(stageID, fleetType, fleetIndex) is not var (mission, team))
            return;
        // Test flights and stories are logged without a score, so their result is all zeros and
        // the header isn't looked at. Other flights need the header for the time survived; without
        // it the method ends before the resource flow is logged as well.
        if (mission.Type is TestFlight)
            LogMissionEndedRaw(mission, team, 0, 0, 0);
        else if (mission.Type is Story)
            LogMissionEndedRaw(mission with { Difficulty = 0 }, team, 0, 0, 0);
        else if (header is ZCalcuateScore.JsonHeader score)
            LogMissionEndedRaw(mission, team, reputation, grade, score.SurvivedSeconds);
        else
        {
            Log.Warning("QVAnalytics.LogMissionEndedSuccess(): Null score data!");
            return;
        }

        (CurrencyCollectSourceType currency, ResourceCollectSourceType resource) = (mission.Type, mission.SubType) switch
        {
            ("campaign_mission", _) => (CurrencyCollectSourceType.Campaign_Missions, ResourceCollectSourceType.Campaign_Missions),
            ("endless_run", _) => (CurrencyCollectSourceType.Endless_Run_Missions, ResourceCollectSourceType.Endless_Run_Missions),
            (TestFlight, _) => (CurrencyCollectSourceType.Test_Flight_Missions, ResourceCollectSourceType.Test_Flight_Missions),
            (Story, _) => (CurrencyCollectSourceType.Story_Reward, ResourceCollectSourceType.Story_Reward),
            (_, "credits_multiplier") => (CurrencyCollectSourceType.Credits_Missions, ResourceCollectSourceType.Credits_Missions),
            (_, "experience_drill") => (CurrencyCollectSourceType.Exp_Drill_Missions, ResourceCollectSourceType.Exp_Drill_Missions),
            (_, "items_search") => (CurrencyCollectSourceType.Item_Search_Missions, ResourceCollectSourceType.Item_Search_Missions),
            (_, "kettle") => (CurrencyCollectSourceType.Challenge_Kettle_Missions, ResourceCollectSourceType.Challenge_Kettle_Missions),
            (_, "chalk") => (CurrencyCollectSourceType.Challenge_Chalk_Missions, ResourceCollectSourceType.Challenge_Chalk_Missions),
            _ => (CurrencyCollectSourceType.Activity_Missions, ResourceCollectSourceType.Activity_Missions),
        };
        // The source matters beyond its text: names that end in _Missions make the flow leave out
        // gained energy and property points, which Story_Reward doesn't. Purposes are matched by
        // type first, then by subtype, so a limited_time stage with the subtype activity_5 ends up
        // as Activity_Missions. No purpose is given for spent currencies.
        LogResourceFlow(currency, rcType: resource, ruType: ResourceUseSourceType.Play_Mission);
    }

    public static void LogMissionEndedFail(long stageID, EFleetType fleetType, int fleetIndex)
    {
        if (FindFlight(stageID, fleetType, fleetIndex) is var (mission, team))
            LogMissionEndedRaw(mission, team, 0, 0, 0, passed: false);
    }

    public static void LogPvPStarted(int fleetIndex)
    {
        // The type alone describes an arena battle, so its events have no subtype or level and a
        // difficulty of 0.
        if (FindPVPTeam(fleetIndex) is { } team)
            LogMissionStartedRaw(new Mission("pvp"), team);
    }

    public static void LogPvPEndedSuccess(int fleetIndex, int reputation, int grade, int totalKill, int totalMileage, object? header)
    {
        if (FindPVPTeam(fleetIndex) is not { } team)
            return;
        // As with stages, a missing score stops both the end event and the resource flow.
        if (header is not ZCalcuateScore.JsonHeader score)
        {
            Log.Warning("QVAnalytics.LogPvPEndedSuccess(): Null score data!");
            return;
        }

        LogMissionEndedRaw(new Mission("pvp"), team, reputation, grade, score.SurvivedSeconds);
        LogResourceFlow(CurrencyCollectSourceType.PvP_Missions,
            rcType: ResourceCollectSourceType.PvP_Missions, ruType: ResourceUseSourceType.Play_Mission);
    }

    public static void LogPvPEndedFail(int fleetIndex)
    {
        if (FindPVPTeam(fleetIndex) is { } team)
            LogMissionEndedRaw(new Mission("pvp"), team, 0, 0, 0, passed: false);
    }

    /// <summary>A flight in the endless stage always ends with this event, and a race has its own name for it.</summary>
    private static void OnStageFailed(GameEventArgs eventArgs)
    {
        // A stage that isn't in the document passes this test, because null differs from
        // Unlimited; LogMissionEndedFail then warns about it. The event doesn't name the fleet, so
        // it is taken from the stored selection, with the first main fleet as the default.
        if (eventArgs is ZentorEventStageFailedArgs { IsPvP: false } failed
            && ZentorDocument.Instance?.Stages.GetValueOrDefault(failed.StageID)?.SubType != Design.StageSubType.Unlimited)
        {
            LogMissionEndedFail(failed.StageID, GameData.GetData(ZDefine.KEY_FLEET_TYPE, EFleetType.EFleetType_FleetMain),
                GameData.GetData(ZDefine.KEY_FLEET_INDEX, 0));
        }
    }

    /// <summary>Logs the start of a flight, with a new id for both of its events.</summary>
    public static void LogMissionStartedRaw(Mission mission, Team team)
    {
        JsonObject parameters = Describe(mission, team);
        string id = Guid.NewGuid().ToString();
        // Saved at once, before the event is recorded, so that the end of the flight can find the
        // id.
        SaveManager.SetString(MissionIDKey, id);
        SaveManager.Save();
        parameters["missionID"] = id;
        Record("mission_started", parameters);
    }

    public static void LogMissionEndedRaw(Mission mission, Team team, int reputation, int grade, int seconds, bool passed = true)
    {
        JsonObject parameters = Describe(mission, team);
        // The stored id isn't removed after use; the next start overwrites it.
        parameters["missionID"] = mission.Type == Story ? "" : SaveManager.GetString(MissionIDKey);
        parameters["missionResult"] = passed ? "Pass" : "Fail";
        parameters["grade"] = grade;
        parameters["reputation"] = reputation;
        parameters["arena_index"] = ZClient.Account?.PVPRank ?? 0;
        parameters["arena_group"] = ZClient.Account?.PVPGroup ?? 0;
        parameters["rank"] = LastKnownPlayerPvpRank;
        parameters["timeUsed"] = seconds;
        Record("mission_ended", parameters);
        // The rank counts for one end event. Without this reset, a later flight would report it
        // again.
        LastKnownPlayerPvpRank = 0;
    }

    private static JsonObject Describe(Mission mission, Team team)
    {
        var parameters = new JsonObject { ["missionType"] = mission.Type, ["difficultyLevel"] = mission.Difficulty };
        AddPlayer(parameters);
        // Empty subtypes and levels are left out instead of being logged as empty text.
        if (mission.SubType.Length > 0)
            parameters["missionSubType"] = mission.SubType;
        if (mission.Level.Length > 0)
            parameters["missionLevel"] = mission.Level;
        if (team.Leader.Count > 0 && NameOf(team.Leader[0]) is { } leader)
            parameters["userPlane"] = leader;
        // Stops at the shortest of the three lists: with three pilots and two aircraft, two slots
        // are filled. A pair that can't be resolved leaves its slot out, and the later ones keep
        // their own names, because the slot depends on the place and not on a count.
        for (int i = 0; i < Math.Min(_slots.Length, Math.Min(team.Pilots.Count, team.Aircraft.Count)); i++)
        {
            if (WingmanEntity.Resolve(team.Pilots[i].ID) is not { } pilot || NameOf(team.Aircraft[i]) is not { } aircraft)
                continue;
            long name = ZentorDocument.Instance?.Wingmen.GetValueOrDefault(pilot.Template)?.Name ?? 0;
            // Always the English name, so that the events don't vary with the player's language.
            parameters[_slots[i]] = LocalizationManager.Get(name, "en_us");
            parameters[$"{_slots[i]}_level"] = pilot.Lv;
            parameters[$"{_slots[i]}_plane"] = aircraft;
        }

        return parameters;
    }

    /// <summary>
    /// Goes from the entity to its template and on to the design. Null when one of them is missing,
    /// which makes Describe leave out the aircraft.
    /// </summary>
    private static string? NameOf(CoreID aircraft) =>
        AirplaneEntity.Resolve(aircraft.ID) is { } entity
        && ZentorDocument.Instance?.Airplanes.GetValueOrDefault(entity.Template) is { } design
            ? SeriesVersion(design.Series, design.Version)
            : null;

    /// <summary>Null, with a warning, when the stage or the fleet isn't known.</summary>
    private static (Mission Mission, Team Team)? FindFlight(long stageID, EFleetType type, int index, [CallerMemberName] string caller = "")
    {
        // The mission comes first because FindTeam depends on its type. The compiler fills in the
        // caller, so the warning names the public method that was called.
        if (ResolveMissionTypes(stageID) is not { } mission)
            Log.Warning($"QVAnalytics.{caller}(): Unable to resolve mission types of Stage ID: {stageID}");
        else if (FindTeam(mission, type, index) is { } team)
            return (mission, team);
        else
            Log.Warning($"QVAnalytics.{caller}(): Null fleet! fleetType: {type}, fleetIndex: {index}");
        return null;
    }

    private static Team? FindTeam(Mission mission, EFleetType type, int index)
    {
        // These flights are logged without a team, so the fleet type and index don't matter and
        // can't cause a warning.
        if (mission.Type is TestFlight or Story)
            return Team.None;
        IReadOnlyList<CoreID>? fleets = type switch
        {
            EFleetType.EFleetType_FleetMain => ZClient.Account?.FleetMain,
            EFleetType.EFleetType_FleetInfinity => ZClient.Account?.FleetInfinity,
            EFleetType.EFleetType_FleetTotalAttack1 => ZClient.Account?.FleetTotalAttack1,
            EFleetType.EFleetType_FleetTotalAttack2 => ZClient.Account?.FleetTotalAttack2,
            EFleetType.EFleetType_FleetActivity => ZClient.Account?.FleetActivity,
            _ => null,
        };
        // The index is checked against the account's list before the fleet is resolved. Lists that
        // are missing in the fleet become empty, which lets Describe run without null checks.
        return fleets != null && index >= 0 && index < fleets.Count && Fleet.Resolve(fleets[index].ID) is { } fleet
            ? new Team(fleet.Leader ?? [], fleet.WingmanList ?? [], fleet.AirplaneList ?? [])
            : null;
    }

    /// <summary>Null, with a warning, when there is no such fleet.</summary>
    private static Team? FindPVPTeam(int index, [CallerMemberName] string caller = "")
    {
        // Arena fleets have their own list and entity type, so FindTeam can't serve them.
        if (ZClient.Account?.FleetPVP is { } fleets && index >= 0 && index < fleets.Count
            && FleetPVP.Resolve(fleets[index].ID) is { } fleet)
        {
            return new Team(fleet.Leader ?? [], fleet.WingmanList ?? [], fleet.AirplaneList ?? []);
        }

        Log.Warning($"QVAnalytics.{caller}(): Null fleet! fleetIndex: {index}");
        return null;
    }

    /// <summary>Null for a stage that nobody knows, and for one of the arena.</summary>
    public static Mission? ResolveMissionTypes(long stageID)
    {
        if (ZentorDocument.Instance?.Stages.GetValueOrDefault(stageID) is not { } stage)
            return null;
        // The region is the fifth digit from the right: 1020325 / 10000 = 102, and 102 % 10 = 2
        // gives canyons. Digits from 4 on have no name and give an empty region.
        string region = _CampaignSubTypes.ElementAtOrDefault((int)(stageID / 10000 % 10)) ?? "";
        // Other difficulties are logged as 0.
        int difficulty = stage.Difficulty is Design.Difficulty.Normal or Design.Difficulty.Hard or Design.Difficulty.Expert
            ? (int)stage.Difficulty : 0;
        // The level comes from the stage id, by kind: for 1020325 a campaign stage has level 25
        // (the last two digits) and a story level 2 (the tens digit). For activities the condition
        // is tested before the id, so the two fixed ids count only when none of the three
        // conditions applies. LogMissionEndedSuccess matches these type and subtype names
        // literally, so change them together.
        return stage.SubType switch
        {
            Design.StageSubType.Tier1 or Design.StageSubType.Tier2 or Design.StageSubType.Tier3 or Design.StageSubType.Tier4 =>
                new Mission("campaign_mission", region, $"{stageID % 100}", difficulty),
            Design.StageSubType.Unlimited => new Mission("endless_run", Difficulty: difficulty),
            Design.StageSubType.TryOut => new Mission(TestFlight, Difficulty: difficulty),
            Design.StageSubType.Story => new Mission(Story, region, $"{stageID / 10 % 10}", difficulty),
            Design.StageSubType.Activity => new Mission("limited_time", (stage.SeasonMissionCondition, stageID) switch
            {
                (Design.MissisonConditionType.McoinStage, _) => "credits_multiplier",
                (Design.MissisonConditionType.MexpStage, _) => "experience_drill",
                (Design.MissisonConditionType.MgiftStage, _) => "items_search",
                (_, 20220001) => "kettle",
                (_, 20210001) => "chalk",
                _ => $"activity_{stageID}",
            }, Difficulty: difficulty),
            _ => null,
        };
    }
}
