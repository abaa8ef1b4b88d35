namespace Zentor.Networking;

/// <summary>The arena formation, with the might and speed that were stored with it.</summary>
public sealed class FleetPVP : CoreObject
{
    public const string Category = "FleetPVP";

    [RefersTo(AirplaneEntity.Category)]
    public IReadOnlyList<CoreID>? AirplaneList { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    public int LPower { get => Get().ToInt32(); set => Set(value); }

    public int LSpeed { get => Get().ToInt32(); set => Set(value); }

    /// <summary>One aircraft.</summary>
    [RefersTo(AirplaneEntity.Category)]
    public IReadOnlyList<CoreID>? Leader { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    public long LeaderEquipment { get => Get().ToInt64(); set => Set(value); }

    public long LeaderS1 { get => Get().ToInt64(); set => Set(value); }

    public long LeaderS2 { get => Get().ToInt64(); set => Set(value); }

    /// <summary>The wingmen's might, place by place, separated by commas.</summary>
    public string PowerList { get => Get().ToString(); set => Set(value); }

    /// <summary>The wingmen's speed, place by place, separated by commas.</summary>
    public string SpeedList { get => Get().ToString(); set => Set(value); }

    public int Valid { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Pilots, place by place with <see cref="AirplaneList"/>.</summary>
    [RefersTo(WingmanEntity.Category)]
    public IReadOnlyList<CoreID>? WingmanList { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    public static FleetPVP? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<FleetPVP>(Category, id);
}
