/*
 * Supplies the pilot comparisons for a sortable grid: one picked by sort type, and a list of them
 * in a set order. They read the pilot's data without a null check, so they must not be given empty
 * cells.
 */
namespace Zentor.Game.Windows;

/// <inheritdoc cref="UIUnitTesselGridAdapter{TData, TCell, TSort}"/>
public sealed class UIPilotTesselGridAdapter
    : UIUnitTesselGridAdapter<ZPilotGridItemData, UIPilotTesselItem, UIPilotTesselGridAdapter.SortType>
{
    public enum SortType
    {
        None = 0,
        Level = 1,
        Rarity = 2,
        Star = 3,
        Type = 4,
        TotalDPS = 5,
    }

    protected override Comparison<ZPilotGridItemData>[] DefaultMethods { get; } =
        [CompareLevel, CompareRarity, CompareStar, CompareType, CompareTotalDPS];

    /// <summary>
    /// None has no comparison of its own and gives null.
    /// </summary>
    protected override Comparison<ZPilotGridItemData>? FirstMethodOf(SortType sortType) => sortType switch
    {
        SortType.Level => CompareLevel,
        SortType.Rarity => CompareRarity,
        SortType.Star => CompareStar,
        SortType.Type => CompareType,
        SortType.TotalDPS => CompareTotalDPS,
        _ => null,
    };

    /// <summary>
    /// A pilot without an entity counts as level 1, the same level that its card shows.
    /// </summary>
    private static int CompareLevel(ZPilotGridItemData x, ZPilotGridItemData y) =>
        (x.Data!.Entity?.Lv ?? 1).CompareTo(y.Data!.Entity?.Lv ?? 1);

    private static int CompareRarity(ZPilotGridItemData x, ZPilotGridItemData y) => x.Data!.Design.Rarity.CompareTo(y.Data!.Design.Rarity);

    /// <summary>
    /// Without an entity the star is 0, below a pilot who has one star.
    /// </summary>
    private static int CompareStar(ZPilotGridItemData x, ZPilotGridItemData y) =>
        (x.Data!.Entity?.Star ?? 0).CompareTo(y.Data!.Entity?.Star ?? 0);

    /// <summary>
    /// Labels are compared by score, not by their enum values.
    /// </summary>
    private static int CompareType(ZPilotGridItemData x, ZPilotGridItemData y) =>
        GetTypeScore(x.Data!.Design.Label).CompareTo(GetTypeScore(y.Data!.Design.Label));

    private static int CompareTotalDPS(ZPilotGridItemData x, ZPilotGridItemData y) => x.Data!.TotalDPS.CompareTo(y.Data!.TotalDPS);
}
