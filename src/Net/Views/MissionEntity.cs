namespace Zentor.Networking;

/// <summary>Progress of one season mission.</summary>
public sealed class MissionEntity : CoreObject
{
    public const string Category = "MissionEntity";

    /// <summary>0 once the reward has been collected.</summary>
    public int EventType { get => Get().ToInt32(); set => Set(value); }

    public long Template { get => Get().ToInt64(); set => Set(value); }

    public int Value { get => Get().ToInt32(); set => Set(value); }

    public static MissionEntity? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<MissionEntity>(Category, id);
}
