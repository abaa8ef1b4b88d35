using Zentor.Core;
using Zentor.Design;
using Zentor.Game.App;
using Zentor.Networking;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    /// <summary>In the order of the account's list.</summary>
    public static List<ZAircraftData> GetOwnedAircraft() =>
        [.. (Account.AirplaneBackpack ?? []).Select(id => GetAircraftData(id.ID)).OfType<ZAircraftData>()];

    /// <summary>Null for one that isn't owned.</summary>
    public static ZAircraftData? GetAircraftData(long objectID)
    {
        if (objectID == 0 || AirplaneEntity.Resolve(objectID) is not { } entity)
            return null;
        if (entity.Template != 0)
            return new ZAircraftData(entity, GetAircraftDesign(entity)!, entity.Template, IsAircraftFavorite(entity.SerialNumber));
        Log.Error($"Template is 0 from aircraft entity ID {objectID}");
        return null;
    }

    public static Airplane? GetAircraftDesign(AirplaneEntity? entity) =>
        entity == null ? null : Row(Sheets.Airplanes, entity.Template, "Airplanes");

    /// <summary>A preview of an aircraft that the player may not have.</summary>
    public static ZAircraftData GetDummyAircraftData(long designID) =>
        new(null, Row(Sheets.Airplanes, designID, "aircraft"), designID, false);

    /// <summary>What the player gets for taking the aircraft apart.</summary>
    public static ZGiveCostData? GetAircraftDecomposeCost(AirplaneEntity entity) => GetAircraftDecomposeCost(entity.Template);

    /// <inheritdoc cref="GetAircraftDecomposeCost(AirplaneEntity)"/>
    public static ZGiveCostData? GetAircraftDecomposeCost(long designID)
    {
        if (Sheets.Airplanes.TryGetValue(designID, out Airplane? design))
            return GetGiveCostData(design.DecomposeID);
        Log.Error($"Invalid aircraft design ID {designID}");
        return new ZGiveCostData();
    }

    /// <summary>The tiers that can fly a stage. A stage with a tier excludes all higher ones.</summary>
    public static List<Tier> GetAvailableTierByStage(long stageID)
    {
        Tier highest = Sheets.Stages.TryGetValue(stageID, out Stage? stage)
            && (Tier)stage.SubType is >= Tier.Tier1 and < Tier.Tier4 and var own ? own : Tier.Tier4;
        List<Tier> tiers = [Tier.NonTier];
        for (Tier tier = Tier.Tier1; tier <= highest; tier++)
            tiers.Add(tier);
        return tiers;
    }

    /// <summary>The first chapter that an aircraft of this tier can fly. Arena, events and dispatch missions have no such limit.</summary>
    public static int GetFirstChapter(Tier tier) => Math.Max(tier - Tier.Tier1 + 1, 1);

    public static bool IsChapterOpen(int chapter) =>
        ZContentManager.Assets.GetChapter(chapter).SystemUnlockID is var gate && (gate == 0 || IsSystemUnlocked(gate));

    public static List<ZAircraftData> GetSelectableAircraftsByStage(long stageID)
    {
        List<Tier> tiers = GetAvailableTierByStage(stageID);
        return GetOwnedAircraft().FindAll(aircraft => tiers.Contains(aircraft.Design.Tier));
    }
}
