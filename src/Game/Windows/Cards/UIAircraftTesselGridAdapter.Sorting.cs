/*
 * Holds the orders for the aircraft grid. GetSortMethod turns a sort type and a direction into a
 * comparer, which the grid hands to its sort. Each comparer only names its first comparison; the
 * base class does the rest: it places empty cells and wrong tiers, breaks ties with a common list,
 * and applies the direction last.
 */
using Zentor.Design;

namespace Zentor.Game.Windows;

public partial class UIAircraftTesselGridAdapter
{
    /// <summary>Orders the items. Empty cells always lead, and aircraft of the wrong tier always trail.</summary>
    public abstract class SortMethodBase(bool isAscending) : IComparer<ZAircraftGridItemData>
    {
        /// <summary>
        /// Tie-breakers, the strongest first. Speed is not among them and counts only when it is
        /// chosen.
        /// </summary>
        private static readonly Comparison<ZAircraftGridItemData>[] DefaultMethods =
            [CompareUpgradeCount, CompareStar, CompareTier, CompareType, CompareTotalDPS, CompareArmor, CompareFavorite];

        /// <summary>
        /// Null means no order among aircraft of matching state; the tie-breakers are then not used
        /// either.
        /// </summary>
        protected abstract Comparison<ZAircraftGridItemData>? FirstMethod { get; }

        public virtual int Compare(ZAircraftGridItemData? x, ZAircraftGridItemData? y)
        {
            // False sorts before true, so a cell without data gives -1 against one with data, and
            // two empty cells give 0. Returning here keeps the direction from moving them, and
            // makes Data safe to read below.
            if (x?.Data == null || y?.Data == null)
                return (x?.Data != null).CompareTo(y?.Data != null);
            // Also returned before the direction is applied, so a descending sort leaves the wrong
            // tiers at the end.
            if (x.IsTierNotMatch != y.IsTierNotMatch)
                return x.IsTierNotMatch ? 1 : -1;
            if (FirstMethod is not { } first)
                return 0;
            int result = first(x, y);
            // The chosen comparison comes up again in this list, where it just gives 0 once more.
            // Sorted by tier, two aircraft of the same tier with 2 and 5 upgrades give -1.
            for (int i = 0; result == 0 && i < DefaultMethods.Length; i++)
                result = DefaultMethods[i](x, y);
            // The direction turns the tie-breakers too: in the example above, descending gives 1
            // and puts the one with 5 upgrades first.
            return isAscending ? result : -result;
        }

        /// <summary>
        /// Like the other comparisons, this needs data on both sides; Compare makes sure of that.
        /// </summary>
        public static int CompareUpgradeCount(ZAircraftGridItemData x, ZAircraftGridItemData y) => x.Data!.UpgradedCount.CompareTo(y.Data!.UpgradedCount);

        /// <summary>
        /// The star comes from the design, so two aircraft of one design tie here.
        /// </summary>
        public static int CompareStar(ZAircraftGridItemData x, ZAircraftGridItemData y) => x.Data!.Design.Star.CompareTo(y.Data!.Design.Star);

        public static int CompareTier(ZAircraftGridItemData x, ZAircraftGridItemData y) => x.Data!.Design.Tier.CompareTo(y.Data!.Design.Tier);

        public static int CompareType(ZAircraftGridItemData x, ZAircraftGridItemData y) => GetTypeScore(x.Data!.Design.Label).CompareTo(GetTypeScore(y.Data!.Design.Label));

        public static int CompareTotalDPS(ZAircraftGridItemData x, ZAircraftGridItemData y) => x.Data!.TotalDPS.CompareTo(y.Data!.TotalDPS);

        public static int CompareArmor(ZAircraftGridItemData x, ZAircraftGridItemData y) => x.Data!.ArmorValue.CompareTo(y.Data!.ArmorValue);

        /// <summary>
        /// False comes before true, so favorites are last when ascending and first when descending.
        /// </summary>
        public static int CompareFavorite(ZAircraftGridItemData x, ZAircraftGridItemData y) => x.Data!.IsFavorite.CompareTo(y.Data!.IsFavorite);

        public static int CompareSpeed(ZAircraftGridItemData x, ZAircraftGridItemData y) => x.Data!.SpeedValue.CompareTo(y.Data!.SpeedValue);

        /// <summary>
        /// A higher score comes later when ascending, so descending starts with Gun. Labels not
        /// listed score 0, below Speed.
        /// </summary>
        public static int GetTypeScore(AirplaneLabel label) => label switch
        {
            AirplaneLabel.Gun => 5,
            AirplaneLabel.Rocket => 4,
            AirplaneLabel.Missile => 3,
            AirplaneLabel.Armor => 2,
            AirplaneLabel.Speed => 1,
            _ => 0,
        };
    }

    /// <summary>
    /// None and unknown values, such as a saved number that no longer exists, get the normal order.
    /// </summary>
    public static SortMethodBase GetSortMethod(SortType sortType, bool isAscending) => sortType switch
    {
        SortType.UpgradedCount => new SortMethodUpgradedCount(isAscending),
        SortType.Star => new SortMethodStar(isAscending),
        SortType.Tier => new SortMethodTier(isAscending),
        SortType.Type => new SortMethodType(isAscending),
        SortType.TotalDPS => new SortMethodTotalDPS(isAscending),
        SortType.Armor => new SortMethodArmor(isAscending),
        SortType.Favorite => new SortMethodFavorite(isAscending),
        SortType.Speed => new SortMethodSpeed(isAscending),
        _ => new SortMethodNormal(isAscending),
    };

    /// <summary>
    /// Only empty cells and wrong tiers are moved by this one; the direction has no effect.
    /// </summary>
    public sealed class SortMethodNormal(bool up) : SortMethodBase(up) { protected override Comparison<ZAircraftGridItemData>? FirstMethod => null; }

    public sealed class SortMethodUpgradedCount(bool up) : SortMethodBase(up) { protected override Comparison<ZAircraftGridItemData> FirstMethod => CompareUpgradeCount; }

    public sealed class SortMethodStar(bool up) : SortMethodBase(up) { protected override Comparison<ZAircraftGridItemData> FirstMethod => CompareStar; }

    public sealed class SortMethodTier(bool up) : SortMethodBase(up) { protected override Comparison<ZAircraftGridItemData> FirstMethod => CompareTier; }

    public sealed class SortMethodType(bool up) : SortMethodBase(up) { protected override Comparison<ZAircraftGridItemData> FirstMethod => CompareType; }

    public sealed class SortMethodTotalDPS(bool up) : SortMethodBase(up) { protected override Comparison<ZAircraftGridItemData> FirstMethod => CompareTotalDPS; }

    public sealed class SortMethodArmor(bool up) : SortMethodBase(up) { protected override Comparison<ZAircraftGridItemData> FirstMethod => CompareArmor; }

    public sealed class SortMethodFavorite(bool up) : SortMethodBase(up) { protected override Comparison<ZAircraftGridItemData> FirstMethod => CompareFavorite; }

    public sealed class SortMethodSpeed(bool up) : SortMethodBase(up) { protected override Comparison<ZAircraftGridItemData> FirstMethod => CompareSpeed; }
}
