/*
 * Logs progress: levels of the player, of pilots, of their bonds and of the pass, new pilots, and
 * upgraded aircraft parts. Each method gathers its parameters from the current account and the
 * design data, adds the player's with AddPlayer and records one event, so it must be called after
 * the account has been updated. Some take the entity number of a pilot the player owns, which
 * FindPilot checks, while the bond event takes a design id. The bond and pass events are also
 * raised by the resource flow when it sees an increase.
 */
using System.Text.Json.Nodes;
using Zentor.Game.App;
using Zentor.Game.Client;
using Zentor.Game.Rules;
using Zentor.Game.Ui;
using Zentor.Networking;

namespace Zentor.Game.Platform;

// Events for levels of the player, of pilots and their bonds, of the pass, and of an aircraft's parts.
public sealed partial class QVAnalytics
{
    /// <summary>
    /// The member names are written into the event as they are.
    /// </summary>
    public enum LevelUpSourceType
    {
        Missions,
        TrainingCenter,
    }

    /// <summary>Logs the new level with its gifts.</summary>
    public static void LogPlayerLevelUp()
    {
        var parameters = new JsonObject();
        AddPlayer(parameters);
        Record("playerLevelUp", parameters);
        // The level-up itself is already recorded, so missing data costs only the gift events. The
        // row is the one of the account's current level, which therefore has to be the new one.
        if (ZClient.Account is not { } account || ZentorDocument.Instance?.GameConfigs is not { } config
            || config.Level2ActionPointMax.FirstOrDefault(row => row.Level == account.Level) is not { } level)
        {
            return;
        }

        // The amount comes from the table and the remaining value from the account, which should
        // already include the gift.
        LogGeneralResourcesCollected(GeneralResourceType.Energy, ResourceCollectSourceType.Level_Up,
            (int)level.LevelUp, account.ActionPoint, "");
        // The same number of points for every level, unlike the energy.
        LogGeneralResourcesCollected(GeneralResourceType.Property_Points, ResourceCollectSourceType.Level_Up,
            (int)config.PropertyPointGet, account.PropertyPoint, "");
    }

    /// <param name="pilot">Entity number of the pilot.</param>
    public static void LogWingmanAcquired(long pilot)
    {
        // A new pilot must already be in the account's backpack, or nothing is logged.
        if (FindPilot(pilot) is not { } entity)
            return;
        var parameters = new JsonObject();
        AddPlayer(parameters);
        parameters["wingmanName"] = NameOfPilot(entity.Template);
        parameters["rarityLevel"] = ZentorDocument.Instance?.Wingmen.GetValueOrDefault(entity.Template)?.Rarity switch
        {
            Design.WingmanRarity.Wrcommon => "Common",
            Design.WingmanRarity.Wrrare => "Rare",
            Design.WingmanRarity.Wrlegendary => "Legendary",
            _ => "",
        };
        Record("wingman_acquired", parameters);
    }

    /// <param name="pilot">Entity number of the pilot.</param>
    public static void LogWingmanLevelUp(long pilot, LevelUpSourceType source)
    {
        if (FindPilot(pilot) is not { } entity)
            return;
        var parameters = new JsonObject();
        AddPlayer(parameters);
        parameters["wingmanName"] = NameOfPilot(entity.Template);
        parameters["wingmanLevel"] = entity.Lv;
        parameters["sourceType"] = source.ToString();
        Record("wingmanLevelUp", parameters);
    }

    /// <param name="pilot">Design id of the pilot.</param>
    public static void LogWingmanBoundLevelUp(long pilot, int bond)
    {
        // There is no ownership check here, because a design id can't be looked up in the
        // backpack.
        var parameters = new JsonObject();
        AddPlayer(parameters);
        parameters["wingmanName"] = NameOfPilot(pilot);
        parameters["bondLevel"] = bond;
        Record("bond_level", parameters);
    }

    public static void LogElitePassLevel()
    {
        // Without pass data the event is still recorded, as not premium and with the id 0.
        var pass = ZUtility.ZHighlightCache.PassInfo;
        var parameters = new JsonObject
        {
            ["premium"] = pass?.ObtainPass == true ? 1 : 0,
            ["passID"] = $"{pass?.PassID ?? 0}",
            ["passLevel"] = ZClient.Account?.SeasonLV ?? 0,
        };
        AddPlayer(parameters);
        Record("elitePassLevel", parameters);
    }

    /// <param name="aircraft">Entity number of the aircraft.</param>
    public static void LogPlaneUpgrade(long aircraft, EAirplaneEquipmentType part)
    {
        if (ZUtility.GetAircraftData(aircraft) is not { } data)
            return;
        // The component is the second piece of the enum name split at underscores, so A_B gives B.
        // A name without an underscore would throw, which is worth knowing when a member is added.
        var parameters = new JsonObject
        {
            ["planeName"] = LocalizationManager.Get(ZContentManager.Assets.GetAircraft(data.DesignID).NameID, "en_us"),
            ["componentType"] = part.ToString().Split('_')[1],
            ["componentLevel"] = data.GetEquipmentLevel(part),
        };
        AddPlayer(parameters);
        parameters["rarity"] = data.Design.Star;
        Record("plane_upgrade", parameters);
    }

    /// <summary>
    /// Null unless the account's backpack contains the number; a missing account or backpack counts
    /// as not owned.
    /// </summary>
    private static WingmanEntity? FindPilot(long serialNumber) =>
        ZClient.Account?.WingmanBackpack?.Any(id => id.ID == serialNumber) == true ? WingmanEntity.Resolve(serialNumber) : null;

    /// <summary>
    /// An unknown design falls back to text number 0.
    /// </summary>
    private static string NameOfPilot(long design) =>
        LocalizationManager.Get(ZentorDocument.Instance?.Wingmen.GetValueOrDefault(design)?.Name ?? 0, "en_us");
}
