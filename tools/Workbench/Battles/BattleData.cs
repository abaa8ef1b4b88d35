using Google.Protobuf;
using Zentor.Design;

namespace Zentor.Workbench.Battles;

/// <summary>The design data that the bench's battles are flown with.</summary>
internal static class BattleData
{
    /// <summary>Factor by which pilots and skills raise a fleet's might.</summary>
    public const double Crew = 1.3;

    public static void LetPilotsFly(AllDataSheet document, int level)
    {
        foreach (AircraftInfo place in document.BattleConfigs.Wingmans.Concat(document.BattleConfigs.Supports))
        {
            place.WingManLV = level;
            place.PilotOverrideInfo =
                new PilotOverrideInfo { Skills = { FirstSkills(document, document.Wingmen[place.WingManID].UpgradeSkill) } };
        }
    }

    private static IEnumerable<LevelID> FirstSkills(AllDataSheet document, IEnumerable<Skillinfo> tracks) =>
        tracks.Select(track => document.Upgrades[track.UpgradeID[0]])
            .SelectMany(step =>
                step.SIDTypeCase == Upgrade.SIDTypeOneofCase.SIDListStars ? step.SIDListStars.List[0].ID : (IEnumerable<long>)[step.SID])
            .Select(id => new LevelID { ID = id, LV = 1 });

    public static void GiveSkill(AllDataSheet document, int skill)
    {
        PlayerSkill row = document.PlayerSkills.GetValueOrDefault(skill)
            ?? throw new CommandException($"there is no leader's skill {skill}");
        document.BattleConfigs.Leader.PilotOverrideInfo = new PilotOverrideInfo { Skills = { FirstSkills(document, row.UpgradeSkill) } };
    }

    public static void Choose(AllDataSheet document, string[] ids)
    {
        BattleConfig battle = document.BattleConfigs;
        foreach ((AircraftInfo place, string id) in ((AircraftInfo[])[battle.Leader, .. battle.Wingmans, .. battle.Supports]).Zip(ids))
        {
            place.AircraftID = long.TryParse(id, out long number) && document.Airplanes.ContainsKey(number)
                ? number
                : throw new CommandException($"there is no aircraft {id}; try one of {string.Join(' ', document.Airplanes.Keys.Order())}");
        }
    }

    public static void LeaveAtHome(AllDataSheet document)
    {
        document.BattleConfigs.Wingmans.Clear();
        document.BattleConfigs.Supports.Clear();
    }

    /// <summary>Throws for an unknown stage, and removes the supports in stages where players have none yet.</summary>
    public static void Prepare(AllDataSheet document, long stage)
    {
        if (!document.Stages.TryGetValue(stage, out Stage? row))
            throw new CommandException(
                $"there is no stage {stage}; try one of {string.Join(' ', document.Stages.Keys.Order().Take(12))} ...");
        if (!FliesWithSupports(row))
            document.BattleConfigs.Supports.Clear();
    }

    /// <summary>The flights of all chapters and difficulties, without the one that every player begins with.</summary>
    public static IEnumerable<long> Campaign(AllDataSheet document) => document.Stages
        .Where(stage => stage.Value is { GameMode: GameMode.Main, StageReward: not 0 }
            && stage.Value.SubType is StageSubType.Tier1 or StageSubType.Tier2 or StageSubType.Tier3 or StageSubType.Tier4)
        .Select(stage => stage.Key);

    /// <summary>
    /// Players have three aircraft in the first chapter and five from the second one on, which are enough for supports.
    /// </summary>
    private static bool FliesWithSupports(Stage stage) => stage.SubType is StageSubType.Tier2 or StageSubType.Tier3 or StageSubType.Tier4;

    /// <summary>The game's own data, or a folder of its kind, or one document as JSON or bytes.</summary>
    public static AllDataSheet Read(string? source)
    {
        try
        {
            AllDataSheet document =
                source == null || Directory.Exists(source) ? DocumentBuilder.Build(source ?? DocumentBuilder.FindSources())
                : Path.GetExtension(source) == ".json" ? JsonParser.Default.Parse<AllDataSheet>(File.ReadAllText(source))
                : AllDataSheet.Parser.ParseFrom(File.ReadAllBytes(source));
            return document.BattleConfigs == null ? throw new CommandException($"there are no BattleConfigs in {source}") : document;
        }
        catch (Exception error) when (error is IOException or ArgumentException
            or InvalidDataException or InvalidProtocolBufferException or InvalidJsonException)
        {
            throw new CommandException(error.Message);
        }
    }

    /// <summary>
    /// The level of parts with which the design data's own team is as fast as
    /// the stage expects: about that of a player who gets there.
    /// </summary>
    /// <param name="own">The design data's own team, also when other aircraft fly.</param>
    public static int FittingParts(AllDataSheet document, BattleConfig own, long stage)
    {
        const int Last = 6;
        Stage row = document.Stages[stage];
        AircraftInfo[] team = [own.Leader, .. own.Wingmans, .. FliesWithSupports(row) ? own.Supports : []];
        int level = 1;
        while (level < Last && team.Sum(Thrust) < row.DefaultThrust)
            level++;
        return level;

        double Thrust(AircraftInfo info)
        {
            IList<EquipmentLV> engines = document.Airplanes[info.AircraftID].Engine;
            return document.Equipments[engines[Math.Min(level, engines.Count) - 1].Equipment].Nudge;
        }
    }

    /// <summary>
    /// The might of the team's parts, as the fleet's window counts it. The window adds pilots and skills: <see cref="Crew"/>.
    /// </summary>
    public static int Might(AllDataSheet document)
    {
        return Team(document).Sum(Of);

        int Of(AircraftInfo info)
        {
            Airplane aircraft = document.Airplanes[info.AircraftID];
            return Part(aircraft.Armor, info.ArmorLV) + Part(aircraft.FireControl, info.FireControlLV)
                + Part(aircraft.Gun?.LV, info.MachineGunLV) + Part(aircraft.Rocket?.LV, info.RocketLV)
                + Part(aircraft.Missile?.LV, info.MissleLV);
        }

        int Part(IList<EquipmentLV>? levels, long level) =>
            levels == null || level < 1 ? 0 : (int)Math.Round((double)document.Equipments[levels[(int)level - 1].Equipment].PowerValue);
    }

    private static IEnumerable<AircraftInfo> Team(AllDataSheet document) =>
        document.BattleConfigs.Wingmans.Concat(document.BattleConfigs.Supports).Append(document.BattleConfigs.Leader);

    /// <param name="document">The design data whose team gets the parts.</param>
    /// <param name="level">2.5 means engine, armour and fire control of level 3 and weapons of level 2.</param>
    public static void GiveParts(AllDataSheet document, double level)
    {
        const int Parts = 6;
        int better = (int)Math.Round((level - Math.Floor(level)) * Parts);
        foreach (AircraftInfo info in Team(document))
        {
            Airplane aircraft = document.Airplanes[info.AircraftID];
            info.EngineLV = Level(0, aircraft.Engine.Count);
            info.ArmorLV = Level(1, aircraft.Armor.Count);
            info.FireControlLV = Level(2, aircraft.FireControl.Count);
            info.MachineGunLV = Level(3, aircraft.Gun?.LV.Count ?? 0);
            info.RocketLV = Level(4, aircraft.Rocket?.LV.Count ?? 0);
            info.MissleLV = Level(5, aircraft.Missile?.LV.Count ?? 0);
        }

        int Level(int part, int last) => (int)Math.Min(Math.Floor(level) + (part < better ? 1 : 0), last);
    }
}
