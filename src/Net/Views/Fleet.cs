namespace Zentor.Networking;

/// <summary>One formation for stages: a leader, two wingmen and two supports, by their numbers; 0 is an empty place.</summary>
public sealed class Fleet : CoreObject
{
    public const string Category = "Fleet";

    [RefersTo(AirplaneEntity.Category)]
    public IReadOnlyList<CoreID>? AirplaneList { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    /// <summary>One aircraft.</summary>
    [RefersTo(AirplaneEntity.Category)]
    public IReadOnlyList<CoreID>? Leader { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    public long LeaderEquipment { get => Get().ToInt64(); set => Set(value); }

    public long LeaderS1 { get => Get().ToInt64(); set => Set(value); }

    public long LeaderS2 { get => Get().ToInt64(); set => Set(value); }

    public int Valid { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Pilots, place by place with <see cref="AirplaneList"/>.</summary>
    [RefersTo(WingmanEntity.Category)]
    public IReadOnlyList<CoreID>? WingmanList { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    public static Fleet? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<Fleet>(Category, id);
}
