namespace Zentor.Networking;

/// <summary>One skin that the player owns. Its number is the skin's design id.</summary>
public sealed class AirplanePainting : CoreObject
{
    public const string Category = "AirplanePainting";

    public long Template { get => Get().ToInt64(); set => Set(value); }

    public static AirplanePainting? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<AirplanePainting>(Category, id);
}
