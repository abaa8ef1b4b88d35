/*
 * Holds the state of a mission, found through the ids in Account.DispatchBackpack. The team is
 * stored as ids, so its aircraft and pilots are resolved separately.
 */
namespace Zentor.Networking;

/// <summary>One dispatch mission with its team. Times are server seconds.</summary>
public sealed class DispatchEntity : CoreObject
{
    public const string Category = "DispatchEntity";

    public bool ExtraReward { get => Get().ToBoolean(); set => Set(value); }

    /// <summary>
    /// A 64-bit moment, not a duration: with a server time of 1000, a value of 1600 leaves 600
    /// seconds.
    /// </summary>
    public long Finish_TS { get => Get().ToInt64(); set => Set(value); }

    public string Labels { get => Get().ToString(); set => Set(value); }

    [RefersTo(AirplaneEntity.Category)]
    public IReadOnlyList<CoreID>? OnDutyAirplane { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    /// <summary>
    /// Can be null, like OnDutyAirplane, so handle both before walking the team.
    /// </summary>
    [RefersTo(WingmanEntity.Category)]
    public IReadOnlyList<CoreID>? OnDutyWingman { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    /// <summary>Each refresh raises the price of the next.</summary>
    public int RefreshCount { get => Get().ToInt32(); set => Set(value); }

    public long Refresh_TS { get => Get().ToInt64(); set => Set(value); }

    public long Template { get => Get().ToInt64(); set => Set(value); }

    public string Tiers { get => Get().ToString(); set => Set(value); }

    public static DispatchEntity? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<DispatchEntity>(Category, id);
}
