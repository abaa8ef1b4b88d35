using Zentor.Core;
using Zentor.Design;
using Zentor.Networking;

namespace Zentor.Game.Rules;

/// <summary>An aircraft in the lobby: one that the player has, or a preview without an entity.</summary>
public sealed partial class ZAircraftData(AirplaneEntity? entity, Airplane design, long designID, bool isFavorite)
{
    /// <summary>Null in a preview.</summary>
    public readonly AirplaneEntity? Entity = entity;

    public readonly Airplane Design = design;
    public readonly long DesignID = designID;

    /// <summary>True when the player has marked it as a favourite. The code that changes the mark has to set this, too.</summary>
    public bool IsFavorite { get; set; } = isFavorite;

    /// <summary>Number of levels that its parts have gained.</summary>
    public int UpgradedCount
    {
        get
        {
            if (Entity == null)
                return 0;
            int levels = 0; // a loop without garbage, because lists compare it many times while they sort
            foreach (EAirplaneEquipmentType kind in Parts)
                levels += GetEquipmentLevel(kind);
            return levels - Parts.Length;
        }
    }

    /// <summary>Number of levels that its parts can gain.</summary>
    public int UpgradableCount => Parts.Sum(kind => Math.Max(Design.TrackOf(kind).Count - 1, 0));

    internal static EAirplaneEquipmentType[] Parts { get; } = [.. AirplaneParts.All];

    /// <summary>From 1 to the last that there is, whatever a server says; 0 in a preview.</summary>
    public int GetEquipmentLevel(EAirplaneEquipmentType kind) =>
        Math.Clamp(Entity?.LevelOf(kind) ?? 0, 0, ZAircraftComponents.MAX_LEVEL);

    /// <summary>Server seconds at which the part's upgrade is done; -1 when none runs.</summary>
    public int GetEquipmentUpgradeCD(EAirplaneEquipmentType kind) => Entity?.EndOf(kind) ?? -1;

    /// <summary>True when the part's upgrade is done and waits to be fitted.</summary>
    public bool IsEquipmentReady(EAirplaneEquipmentType kind) =>
        GetEquipmentUpgradeCD(kind) is > 0 and var end && end <= ZDayChangedNotifier.GetCurrentServerTimeStamp();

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
        IList<EquipmentLV> track = Design.TrackOf(kind);
        return level >= 1 && level <= track.Count ? track[level - 1] : null;
    }

    /// <summary>Design ids of the part's equipment at all levels up to the current one.</summary>
    public List<long> GetPreConditions(EAirplaneEquipmentType kind) =>
        [.. Enumerable.Range(1, GetEquipmentLevel(kind)).Select(level => GetEquipmentDesignID(kind, level))];

    public long GetSkinDesignID(int index) => index >= 0 && index < Design.SkinID.Count ? Design.SkinID[index] : 0;
}
