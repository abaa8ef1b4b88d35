namespace Zentor.Networking;

/// <summary>
/// The current season of the elite pass, with its missions: daily (D), weekly (W) and season-long (S),
/// on the free (G) and the elite track (E).
/// </summary>
public sealed class Season : CoreObject
{
    public const string Category = "Season";

    [RefersTo(MissionEntity.Category)]
    public IReadOnlyList<CoreID>? Backpack { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    [RefersTo(MissionEntity.Category)]
    public IReadOnlyList<CoreID>? DE { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    [RefersTo(MissionEntity.Category)]
    public IReadOnlyList<CoreID>? DG { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    /// <summary>When the daily missions change, in server seconds.</summary>
    public long DayRefresh { get => Get().ToInt64(); set => Set(value); }

    [RefersTo(MissionEntity.Category)]
    public IReadOnlyList<CoreID>? Recycle { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    [RefersTo(MissionEntity.Category)]
    public IReadOnlyList<CoreID>? SE { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    [RefersTo(MissionEntity.Category)]
    public IReadOnlyList<CoreID>? SG { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    public long Template { get => Get().ToInt64(); set => Set(value); }

    [RefersTo(MissionEntity.Category)]
    public IReadOnlyList<CoreID>? WE { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    [RefersTo(MissionEntity.Category)]
    public IReadOnlyList<CoreID>? WG { get => Get().ToCoreIDs(); set => Set(CoreValue.From(value)); }

    /// <summary>From 0.</summary>
    public int WeekIndex { get => Get().ToInt32(); set => Set(value); }

    /// <summary>All running missions: daily, weekly and of the whole season, free ones and those of the pass.</summary>
    public IEnumerable<CoreID> AllMissions() => new[] { DG, DE, WG, WE, SG, SE }.SelectMany(list => list ?? []);

    public static Season? Resolve(long id) => CoreObjectManager.Instance.getCoreObject<Season>(Category, id);
}
