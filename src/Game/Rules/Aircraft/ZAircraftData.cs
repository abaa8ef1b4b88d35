using Zentor.Core;
using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Game.Rules;

/// <summary>One aircraft as the lobby sees it: one that the player owns, or a preview without an entity.</summary>
public sealed partial class ZAircraftData(AirplaneEntity? entity, Airplane design, long designID, bool isFavorite)
{
    /// <summary>Null in a preview.</summary>
    public readonly AirplaneEntity? Entity = entity;

    public readonly Airplane Design = design;
    public readonly long DesignID = designID;

    /// <summary>As of when this was made, or as whoever changed it since has noted.</summary>
    public bool IsFavorite { get; set; } = isFavorite;

    /// <summary>How many levels its parts have gained.</summary>
    public int UpgradedCount
    {
        get
        {
            if (Entity == null)
                return 0;
            int levels = 0; // lists compare it again and again while they sort
            foreach (EAirplaneEquipmentType kind in Parts)
                levels += GetEquipmentLevel(kind);
            return levels - Parts.Length;
        }
    }

    /// <summary>How many levels its parts can gain in all.</summary>
    public int UpgradableCount => Parts.Sum(kind => Math.Max(TrackOf(Design, kind).Count - 1, 0));

    internal static EAirplaneEquipmentType[] Parts { get; } =
    [
        EAirplaneEquipmentType.EAirplaneEquipmentType_Engine, EAirplaneEquipmentType.EAirplaneEquipmentType_Armor, EAirplaneEquipmentType.EAirplaneEquipmentType_FireControl,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Gun, EAirplaneEquipmentType.EAirplaneEquipmentType_Rocket, EAirplaneEquipmentType.EAirplaneEquipmentType_Missile,
    ];

    /// <summary>From 1; 0 in a preview.</summary>
    public int GetEquipmentLevel(EAirplaneEquipmentType kind) => Entity == null ? 0 : kind switch
    {
        EAirplaneEquipmentType.EAirplaneEquipmentType_Engine => Entity.EngineLv,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Armor => Entity.ArmorLv,
        EAirplaneEquipmentType.EAirplaneEquipmentType_FireControl => Entity.FireControlLv,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Gun => Entity.GunLv,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Rocket => Entity.RocketLv,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Missile => Entity.MissileLv,
        _ => 0,
    };

    /// <summary>Server seconds at which the part's upgrade is done; -1 when none runs.</summary>
    public int GetEquipmentUpgradeCD(EAirplaneEquipmentType kind) => Entity == null ? -1 : kind switch
    {
        EAirplaneEquipmentType.EAirplaneEquipmentType_Engine => Entity.EngineUpCD,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Armor => Entity.ArmorUpCD,
        EAirplaneEquipmentType.EAirplaneEquipmentType_FireControl => Entity.FireControlUpCD,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Gun => Entity.GunUpCD,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Rocket => Entity.RocketUpCD,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Missile => Entity.MissileUpCD,
        _ => -1,
    };

    /// <summary>Whether the workshop is done with the part, which now waits to be fitted.</summary>
    public bool IsEquipmentReady(EAirplaneEquipmentType kind) => GetEquipmentUpgradeCD(kind) is > 0 and var end && end <= ZDayChangedNotifier.GetCurrentServerTimeStamp();

    /// <summary>0 when the part has no such level.</summary>
    public long GetEquipmentDesignID(EAirplaneEquipmentType kind, int level) => GetEquipmentLvInfo(kind, level)?.Equipment ?? 0;

    public Equipment? GetEquipmentDesignData(EAirplaneEquipmentType kind, int level)
    {
        long id = GetEquipmentDesignID(kind, level);
        if (ZentorDocument.Instance!.Equipments.TryGetValue(id, out Equipment? row))
            return row;
        Log.Error($"Invalid equipment design ID {id}");
        return null;
    }

    public EquipmentLV? GetEquipmentLvInfo(EAirplaneEquipmentType kind, int level)
    {
        IList<EquipmentLV> track = TrackOf(Design, kind);
        return level >= 1 && level <= track.Count ? track[level - 1] : null;
    }

    /// <summary>What the part has been, level by level.</summary>
    public List<long> GetPreConditions(EAirplaneEquipmentType kind) =>
        [.. Enumerable.Range(1, Math.Max(GetEquipmentLevel(kind), 0)).Select(level => GetEquipmentDesignID(kind, level))];

    public long GetSkinDesignID(int index) => index >= 0 && index < Design.SkinID.Count ? Design.SkinID[index] : 0;

    /// <summary>The levels of one part; empty when the aircraft has no such part.</summary>
    internal static IList<EquipmentLV> TrackOf(Airplane design, EAirplaneEquipmentType kind) => kind switch
    {
        EAirplaneEquipmentType.EAirplaneEquipmentType_Engine => design.Engine,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Armor => design.Armor,
        EAirplaneEquipmentType.EAirplaneEquipmentType_FireControl => design.FireControl,
        EAirplaneEquipmentType.EAirplaneEquipmentType_Gun => design.Gun?.LV ?? [],
        EAirplaneEquipmentType.EAirplaneEquipmentType_Rocket => design.Rocket?.LV ?? [],
        EAirplaneEquipmentType.EAirplaneEquipmentType_Missile => design.Missile?.LV ?? [],
        _ => [],
    };
}
