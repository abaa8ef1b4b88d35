namespace Zentor.Networking;

/// <summary>One pilot whom the player knows.</summary>
public sealed class WingmanEntity : CoreObject
{
    public const string Category = "WingmanEntity";

    /// <summary>Within the present level.</summary>
    public int Exp { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Gifts taken in the bar today.</summary>
    public int GiftCount { get => Get().ToInt32(); set => Set(value); }

    public int Lv { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Bond experience towards the next star.</summary>
    public int SExp { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Level of the pilot's first skill, from 1.</summary>
    public int SLv1 { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Level of the pilot's second skill, from 1.</summary>
    public int SLv2 { get => Get().ToInt32(); set => Set(value); }

    public int Serial { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Drinks taken in the bar today.</summary>
    public int ShotCount { get => Get().ToInt32(); set => Set(value); }

    /// <summary>Bond level; 0 for a pilot who has not joined yet.</summary>
    public int Star { get => Get().ToInt32(); set => Set(value); }

    public long Template { get => Get().ToInt64(); set => Set(value); }

    public static WingmanEntity? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<WingmanEntity>(Category, id);
}
