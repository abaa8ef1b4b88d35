namespace Zentor.Game.Windows;

/// <inheritdoc cref="UIUnitTesselGridAdapter{TData, TCell, TSort}"/>
public sealed class UIAircraftTesselGridAdapter
    : UIUnitTesselGridAdapter<ZAircraftGridItemData, UIAircraftTesselItem, UIAircraftTesselGridAdapter.SortType>
{
    public enum SortType
    {
        None = 0,
        UpgradedCount = 1,
        Star = 2,
        Tier = 3,
        Type = 4,
        TotalDPS = 5,
        Armor = 6,
        Favorite = 7,
        Speed = 8,
    }

    protected override Comparison<ZAircraftGridItemData>[] DefaultMethods { get; } =
        [CompareUpgradeCount, CompareStar, CompareTier, CompareType, CompareTotalDPS, CompareArmor, CompareFavorite];

    protected override Comparison<ZAircraftGridItemData>? FirstMethodOf(SortType sortType) => sortType switch
    {
        SortType.UpgradedCount => CompareUpgradeCount,
        SortType.Star => CompareStar,
        SortType.Tier => CompareTier,
        SortType.Type => CompareType,
        SortType.TotalDPS => CompareTotalDPS,
        SortType.Armor => CompareArmor,
        SortType.Favorite => CompareFavorite,
        SortType.Speed => CompareSpeed,
        _ => null,
    };

    private static int CompareUpgradeCount(ZAircraftGridItemData x, ZAircraftGridItemData y) =>
        x.Data!.UpgradedCount.CompareTo(y.Data!.UpgradedCount);

    private static int CompareStar(ZAircraftGridItemData x, ZAircraftGridItemData y) => x.Data!.Design.Star.CompareTo(y.Data!.Design.Star);

    private static int CompareTier(ZAircraftGridItemData x, ZAircraftGridItemData y) => x.Data!.Design.Tier.CompareTo(y.Data!.Design.Tier);

    private static int CompareType(ZAircraftGridItemData x, ZAircraftGridItemData y) =>
        GetTypeScore(x.Data!.Design.Label).CompareTo(GetTypeScore(y.Data!.Design.Label));

    private static int CompareTotalDPS(ZAircraftGridItemData x, ZAircraftGridItemData y) => x.Data!.TotalDPS.CompareTo(y.Data!.TotalDPS);

    private static int CompareArmor(ZAircraftGridItemData x, ZAircraftGridItemData y) => x.Data!.ArmorValue.CompareTo(y.Data!.ArmorValue);

    private static int CompareFavorite(ZAircraftGridItemData x, ZAircraftGridItemData y) =>
        x.Data!.IsFavorite.CompareTo(y.Data!.IsFavorite);

    private static int CompareSpeed(ZAircraftGridItemData x, ZAircraftGridItemData y) => x.Data!.SpeedValue.CompareTo(y.Data!.SpeedValue);
}
