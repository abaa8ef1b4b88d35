using Zentor.Core;
using Zentor.Design;
using Zentor.Game.Ui;

namespace Zentor.Game.Rules;

public static partial class ZUtility
{
    private const long SeriesAndRole = 810210033;

    /// <summary>Difference between the text numbers of an aircraft's name and its role.</summary>
    private const int RoleText = 2;

    private static readonly string[] _equipmentSprites = ["engine", "armor", "fire", "gun", "rocket", "missile"];

    private static readonly NumberTexts _tierShortNames = new("T{0}");

    /// <summary>"T1" to "T4".</summary>
    public static string GetTierShortName(Tier tier) => IsTier(tier) ? _tierShortNames[tier - Tier.Tier1 + 1] : "";

    public static string GetTierShortName(long tier) => GetTierShortName((Tier)tier);

    public static string GetTierFullName(Tier tier) =>
        IsTier(tier) ? LocalizationManager.Get(ZDefine.LOCALIZATION_TIER_NAME_T1 + (tier - Tier.Tier1)) : "";

    public static string GetTierFullName(long tier) => GetTierFullName((Tier)tier);

    /// <summary>Title of a series. A tier can be used instead of one. A series without a title is returned unchanged.</summary>
    public static string GetSeriesTitle(string series) =>
        Sheets.TextOfSeries(series) is > 0 and var text ? LocalizationManager.Get(text)
        : Enum.GetValues<Tier>().FirstOrDefault(tier => GetTierShortName(tier) == series) is not Tier.NonTier and var found
            ? GetTierFullName(found) : series;

    /// <summary>"Corby series": components fit all aircraft of their series.</summary>
    public static string GetSeriesName(string series) =>
        LocalizationManager.Format(ZDefine.LOCALIZATION_PURCHASE_CATEGORY_TITLE_SERIES, GetSeriesTitle(series));

    /// <summary>Tier, series and role of an aircraft: "Tier 1 · Corby series · Frontline fighter".</summary>
    public static string GetSeriesAndRole(Airplane design) =>
        LocalizationManager.Format(SeriesAndRole, GetSeriesTitle(design.Series),
            LocalizationManager.Get(design.NameID + RoleText), GetTierFullName(design.Tier));

    /// <summary>Number of components that an aircraft of this tier needs for one slot.</summary>
    public static long GetRequiredComponentAmountByTier(Tier tier) => tier switch
    {
        Tier.Tier1 => Sheets.GameConfigs.T1ComponentsRatio,
        Tier.Tier2 => Sheets.GameConfigs.T2ComponentsRatio,
        Tier.Tier3 => Sheets.GameConfigs.T3ComponentsRatio,
        Tier.Tier4 => Sheets.GameConfigs.T4ComponentsRatio,
        _ => 1,
    };

    /// <inheritdoc cref="GetRequiredComponentAmountByTier"/>
    public static long GetRequiredComponentsByTier(Tier tier) => GetRequiredComponentAmountByTier(tier);

    /// <summary>Name of the type of an aircraft or pilot.</summary>
    public static string GetAircraftOrPilotType(AirplaneLabel label) => label switch
    {
        AirplaneLabel.Speed => LocalizationManager.Get(ZDefine.LOCALIZATION_AIRCRAFT_OR_PILOT_TYPE_SPEED),
        AirplaneLabel.Armor => LocalizationManager.Get(ZDefine.LOCALIZATION_AIRCRAFT_OR_PILOT_TYPE_ARMOR),
        AirplaneLabel.Gun => LocalizationManager.Get(ZDefine.LOCALIZATION_AIRCRAFT_OR_PILOT_TYPE_CANNON),
        AirplaneLabel.Rocket => LocalizationManager.Get(ZDefine.LOCALIZATION_AIRCRAFT_OR_PILOT_TYPE_ROCKET),
        AirplaneLabel.Missile => LocalizationManager.Get(ZDefine.LOCALIZATION_AIRCRAFT_OR_PILOT_TYPE_MISSILE),
        _ => "",
    };

    /// <inheritdoc cref="GetAircraftOrPilotType(AirplaneLabel)"/>
    public static string GetAircraftOrPilotType(int label) => GetAircraftOrPilotType((AirplaneLabel)label);

    /// <param name="kind">As a number of EAirplaneEquipmentType.</param>
    public static string GetEquipmentCategoryName(int kind) =>
        kind >= 0 && kind < _equipmentSprites.Length ? LocalizationManager.Get(ZDefine.LOCALIZATION_EQUIPMENT_CATEGORY_ENGINE + kind) : "";

    /// <inheritdoc cref="GetEquipmentCategoryName"/>
    public static string GetEquipSpriteNamePrefix(int kind) => kind >= 0 && kind < _equipmentSprites.Length ? _equipmentSprites[kind] : "";

    private static bool IsTier(Tier tier) => tier is >= Tier.Tier1 and <= Tier.Tier4;
}
