namespace Zentor.Networking;

/// <summary>One try-out that the player may fly.</summary>
public sealed class Tryout : CoreObject
{
    public const string Category = "Tryout";

    public long Template { get => Get().ToInt64(); set => Set(value); }

    public static Tryout? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<Tryout>(Category, id);
}
