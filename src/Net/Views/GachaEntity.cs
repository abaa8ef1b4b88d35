namespace Zentor.Networking;

/// <summary>
/// Draws made from one gacha: single, multiple (N) and for an advert (AD).
/// The CD fields are the server seconds until which the next free draw waits; 0 for no wait.
/// </summary>
public sealed class GachaEntity : CoreObject
{
    public const string Category = "GachaEntity";

    public long ADFreeCD { get => Get().ToInt64(); set => Set(value); }

    public int ADFreeCount { get => Get().ToInt32(); set => Set(value); }

    public long FreeCD { get => Get().ToInt64(); set => Set(value); }

    public int FreeCount { get => Get().ToInt32(); set => Set(value); }

    public int GeneralCount { get => Get().ToInt32(); set => Set(value); }

    public long NFreeCD { get => Get().ToInt64(); set => Set(value); }

    public int NFreeCount { get => Get().ToInt32(); set => Set(value); }

    public int NGeneralCount { get => Get().ToInt32(); set => Set(value); }

    public long Template { get => Get().ToInt64(); set => Set(value); }

    public static GachaEntity? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<GachaEntity>(Category, id);
}
