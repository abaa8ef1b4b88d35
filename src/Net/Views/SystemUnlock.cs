namespace Zentor.Networking;

/// <summary>One unlocked game system. Its number is the system's design id.</summary>
public sealed class SystemUnlock : CoreObject
{
    public const string Category = "SystemUnlock";

    public long Template { get => Get().ToInt64(); set => Set(value); }

    public static SystemUnlock? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<SystemUnlock>(Category, id);
}
