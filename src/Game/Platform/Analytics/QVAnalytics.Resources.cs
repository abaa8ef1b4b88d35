/*
 * Records gains and uses of currencies, planes, plane parts and other items, one event per call.
 * The typed methods turn enum values into their member names and choose the direction, then pass
 * plain text to the matching Raw method. That method builds a JsonObject, lets AddPlayer add the
 * player's level and XP, and hands it to Record under a fixed event name. Amounts are passed on as
 * given, so only the flow field tells a gain from a use.
 */
using System.Text.Json.Nodes;
using Zentor.Design;

namespace Zentor.Game.Platform;

// Events for one gain or cost. LogResourceFlow sends those of a whole request.
public sealed partial class QVAnalytics
{
    /// <summary>
    /// Interpolation writes the member's name, not its number: Credits from Mail with amount 50 and
    /// remaining 150 gives "Credits", "Collected", "Mail", 50 and 150.
    /// </summary>
    public static void LogCurrencyCollected(CurrencyType type, CurrencyCollectSourceType source, int amount, int remaining) =>
        LogCurrencyFlowRaw($"{type}", nameof(FlowType.Collected), $"{source}", amount, remaining);

    public static void LogCurrencyUsed(CurrencyType type, CurrencyUseSourceType source, int amount, int remaining) =>
        LogCurrencyFlowRaw($"{type}", nameof(FlowType.Used), $"{source}", amount, remaining);

    /// <param name="planeName">Series and version: "Corby-1".</param>
    public static void LogPlaneCollected(string planeName, ResourceCollectSourceType source, int remaining, int rarity) =>
        LogPlaneFlowRaw(planeName, nameof(FlowType.Collected), $"{source}", remaining, rarity);

    /// <inheritdoc cref="LogPlaneCollected"/>
    public static void LogPlaneUsed(string planeName, ResourceUseSourceType source, int remaining, int rarity) =>
        LogPlaneFlowRaw(planeName, nameof(FlowType.Used), $"{source}", remaining, rarity);

    /// <param name="planeName">Series, and for all but general components the version: "Corby-1".</param>
    public static void LogPlaneResourcesCollected(
        PlaneResourceType type, ResourceCollectSourceType source, int amount, int remaining,
        string planeName, WeaponCategory component, int level) =>
        LogPlaneResourcesFlowRaw($"{type}", nameof(FlowType.Collected), $"{source}", amount, remaining, planeName, $"{component}", level);

    /// <inheritdoc cref="LogPlaneResourcesCollected"/>
    public static void LogPlaneResourcesUsed(
        PlaneResourceType type, ResourceUseSourceType source, int amount, int remaining,
        string planeName, WeaponCategory component, int level) =>
        LogPlaneResourcesFlowRaw($"{type}", nameof(FlowType.Used), $"{source}", amount, remaining, planeName, $"{component}", level);

    /// <param name="subType">Which one of its type; not used for energy and vouchers.</param>
    public static void LogGeneralResourcesCollected(
        GeneralResourceType type, ResourceCollectSourceType source, int amount, int remaining, string subType) =>
        LogGeneralResourcesFlowRaw($"{type}", nameof(FlowType.Collected), $"{source}", amount, remaining, subType);

    /// <inheritdoc cref="LogGeneralResourcesCollected"/>
    public static void LogGeneralResourcesUsed(
        GeneralResourceType type, ResourceUseSourceType source, int amount, int remaining, string subType) =>
        LogGeneralResourcesFlowRaw($"{type}", nameof(FlowType.Used), $"{source}", amount, remaining, subType);

    /// <summary>
    /// The balance is written as the caller gives it; nothing here derives it from the amount.
    /// </summary>
    public static void LogCurrencyFlowRaw(string type, string flow, string source, int amount, int remaining)
    {
        var parameters = new JsonObject
        {
            ["currencyType"] = type,
            ["currencyFlow"] = flow,
            ["currencySource"] = source,
            ["amount"] = amount,
            ["remainingCurrency"] = remaining,
        };
        AddPlayer(parameters);
        Record("currency", parameters);
    }

    /// <summary>
    /// Unlike the other events this one has no amount, only the quantity that remains after the
    /// caller's change and the rarity.
    /// </summary>
    public static void LogPlaneFlowRaw(string planeName, string flow, string source, int remaining, int rarity)
    {
        var parameters = new JsonObject
        {
            ["planeName"] = planeName,
            ["planeFlow"] = flow,
            ["planeSource"] = source,
            ["remainingQuantity"] = remaining,
            ["rarity"] = rarity,
        };
        AddPlayer(parameters);
        Record("plane", parameters);
    }

    public static void LogPlaneResourcesFlowRaw(
        string type, string flow, string source, int amount, int remaining, string planeName, string component, int level)
    {
        JsonObject parameters = Resource(type, flow, source, amount, remaining);
        parameters["planeName"] = planeName;
        AddPlayer(parameters);
        // The text must equal the member's name exactly, case included. Blueprints get no
        // componentType, so the component passed for them is ignored.
        if (type != nameof(PlaneResourceType.Blueprints))
            parameters["componentType"] = component;
        // Only general components carry a level: Plane_Components_Level6 gets a componentType but
        // no enhancementLevel, and Blueprints get neither.
        if (type == nameof(PlaneResourceType.Plane_Components_General))
            parameters["enhancementLevel"] = level;
        Record("plane_resources", parameters);
    }

    public static void LogGeneralResourcesFlowRaw(string type, string flow, string source, int amount, int remaining, string subType)
    {
        JsonObject parameters = Resource(type, flow, source, amount, remaining);
        AddPlayer(parameters);
        // For these three types the key is left out altogether, whatever subType the caller
        // passes. Any other text, such as "Gifts" or a name outside the enum, gets the key.
        if (type is not (nameof(GeneralResourceType.Energy)
            or nameof(GeneralResourceType.Energy_Cannister) or nameof(GeneralResourceType.Drink_Vouchers)))
        {
            parameters["subType"] = subType;
        }

        Record("general_resources", parameters);
    }

    /// <summary>
    /// Common fields of the two resource events. Each call makes a new object, so the callers can
    /// add their own fields to it before it is recorded.
    /// </summary>
    private static JsonObject Resource(string type, string flow, string source, int amount, int remaining) => new()
    {
        ["resourceType"] = type,
        ["resourceFlow"] = flow,
        ["resourceSource"] = source,
        ["amount"] = amount,
        ["remainingQuantity"] = remaining,
    };
}
