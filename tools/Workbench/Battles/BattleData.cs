using Google.Protobuf;
using Zentor.Design;

namespace Zentor.Workbench.Battles;

/// <summary>The design data that the bench's battles are flown with.</summary>
internal static class BattleData
{
    /// <param name="source">None for the game's own data; else a folder of its kind, or one document as JSON or bytes.</param>
    /// <param name="top">All parts of the team at their last level.</param>
    /// <param name="alone">Only the leader flies.</param>
    public static AllDataSheet Load(string? source, bool top, bool alone)
    {
        AllDataSheet document = Read(source);
        if (alone)
            document.BattleConfigs.Wingmans.Clear();
        if (top)
            GiveTopLevels(document);
        return ZentorDocument.Instance = document;
    }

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

    private static void GiveTopLevels(AllDataSheet document)
    {
        BattleConfig config = document.BattleConfigs;
        foreach (AircraftInfo info in config.Wingmans.Concat(config.Supports).Append(config.Leader))
        {
            Airplane aircraft = document.Airplanes[info.AircraftID];
            info.EngineLV = aircraft.Engine.Count;
            info.ArmorLV = aircraft.Armor.Count;
            info.FireControlLV = aircraft.FireControl.Count;
            info.MachineGunLV = aircraft.Gun?.LV.Count ?? 0;
            info.RocketLV = aircraft.Rocket?.LV.Count ?? 0;
            info.MissleLV = aircraft.Missile?.LV.Count ?? 0;
        }
    }
}
