using Google.Protobuf;
using Zentor.Design;

namespace Zentor.Workbench.Battles;

/// <summary>The design data that the bench's battles are flown with.</summary>
internal static class BattleData
{
    /// <param name="source">None for the game's own data; else a folder of its kind, or one document as JSON or bytes.</param>
    /// <param name="parts">The level of all the team's parts, or their last one if they don't go so far.</param>
    /// <param name="alone">Only the leader flies.</param>
    public static AllDataSheet Load(string? source, int parts, bool alone)
    {
        AllDataSheet document = Read(source);
        if (alone)
            LeaveAtHome(document);
        if (parts > 1)
            GiveParts(document, parts);
        return ZentorDocument.Instance = document;
    }

    public static void LeaveAtHome(AllDataSheet document)
    {
        document.BattleConfigs.Wingmans.Clear();
        document.BattleConfigs.Supports.Clear();
    }

    /// <summary>Refuses a stage that isn't there, and leaves the supports at home where players have none yet.</summary>
    public static void Prepare(AllDataSheet document, long stage)
    {
        if (!document.Stages.TryGetValue(stage, out Stage? row))
            throw new CommandException($"there is no stage {stage}; try one of {string.Join(' ', document.Stages.Keys.Order().Take(12))} ...");
        if (!FliesWithSupports(row))
            document.BattleConfigs.Supports.Clear();
    }

    /// <summary>Whoever reaches the second chapter owns five aircraft; until then there are three.</summary>
    private static bool FliesWithSupports(Stage stage) => stage.SubType is StageSubType.Tier2;

    private static AllDataSheet Read(string? source)
    {
        try
        {
            if (source == null || Directory.Exists(source))
                return DocumentBuilder.Build(source ?? DocumentBuilder.FindSources());
            return Path.GetExtension(source) == ".json"
                ? JsonParser.Default.Parse<AllDataSheet>(File.ReadAllText(source))
                : AllDataSheet.Parser.ParseFrom(File.ReadAllBytes(source));
        }
        catch (Exception error) when (error is IOException or InvalidDataException or InvalidProtocolBufferException or InvalidJsonException)
        {
            throw new CommandException(error.Message);
        }
    }

    /// <summary>"--parts 3", or "--top" for the last level; without either the parts of a new player.</summary>
    public static int Parts(Arguments arguments) => arguments.Has("top") ? int.MaxValue : arguments.Number("parts", 1);

    /// <summary>The level of parts with which the team is as fast as the stage expects: what a player has who gets there.</summary>
    public static int FittingParts(AllDataSheet document, long stage)
    {
        const int Last = 6;
        int level = 1;
        while (level < Last && Thrust(document, level) < document.Stages[stage].DefaultThrust)
            level++;
        return level;
    }

    private static double Thrust(AllDataSheet document, int level) =>
        Team(document).Select(info => document.Airplanes[info.AircraftID].Engine)
            .Sum(engines => document.Equipments[engines[Math.Min(level, engines.Count) - 1].Equipment].Nudge);

    private static IEnumerable<AircraftInfo> Team(AllDataSheet document) =>
        document.BattleConfigs.Wingmans.Concat(document.BattleConfigs.Supports).Append(document.BattleConfigs.Leader);

    public static void GiveParts(AllDataSheet document, int level)
    {
        foreach (AircraftInfo info in Team(document))
        {
            Airplane aircraft = document.Airplanes[info.AircraftID];
            info.EngineLV = Math.Min(level, aircraft.Engine.Count);
            info.ArmorLV = Math.Min(level, aircraft.Armor.Count);
            info.FireControlLV = Math.Min(level, aircraft.FireControl.Count);
            info.MachineGunLV = Math.Min(level, aircraft.Gun?.LV.Count ?? 0);
            info.RocketLV = Math.Min(level, aircraft.Rocket?.LV.Count ?? 0);
            info.MissleLV = Math.Min(level, aircraft.Missile?.LV.Count ?? 0);
        }
    }
}
