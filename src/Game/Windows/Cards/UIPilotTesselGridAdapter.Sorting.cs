/*
 * Supplies the comparers with which the pilot grid sorts its items. GetSortMethod turns a sort
 * type into a small subclass that only names its first comparison; the shared Compare does the
 * rest. It settles empty cells and pilots who haven't joined, then asks the first comparison, then
 * the defaults until one differs. Only the results of these comparisons turn with the direction.
 */
using Zentor.Design;

namespace Zentor.Game.Windows;

public partial class UIPilotTesselGridAdapter
{
    /// <summary>Orders the items. The empty cell always leads, and pilots who haven't joined always trail.</summary>
    public abstract class SortMethodBase(bool isAscending) : IComparer<ZPilotGridItemData>
    {
        /// <summary>
        /// The order matters, as each one is asked only when those before it found a tie.
        /// </summary>
        private static readonly Comparison<ZPilotGridItemData>[] DefaultMethods = [CompareLevel, CompareRarity, CompareStar, CompareType, CompareTotalDPS];

        /// <summary>Decides before all others. Without it the order stays as it was.</summary>
        protected abstract Comparison<ZPilotGridItemData>? FirstMethod { get; }

        public int Compare(ZPilotGridItemData? x, ZPilotGridItemData? y)
        {
            // False sorts before true, so the item without data comes first, and two such items
            // are equal. Returning here also keeps null data away from the comparisons below,
            // which read it unchecked.
            if (x?.Data == null || y?.Data == null)
                return (x?.Data != null).CompareTo(y?.Data != null);
            if (x.NotJoined != y.NotJoined)
                return x.NotJoined ? 1 : -1;
            if (FirstMethod is not { } first)
                return 0;
            int result = first(x, y);
            // The first comparison also stands among the defaults, where it merely gives 0 again.
            for (int i = 0; result == 0 && i < DefaultMethods.Length; i++)
                result = DefaultMethods[i](x, y);
            // The tie-breaks are reversed too: descending by rarity, pilots of equal rarity go
            // from high level to low.
            return isAscending ? result : -result;
        }

        /// <summary>
        /// A pilot without an entity counts as level 1 here, and as 0 stars in CompareStar.
        /// </summary>
        protected static int CompareLevel(ZPilotGridItemData x, ZPilotGridItemData y) => (x.Data!.Entity?.Lv ?? 1).CompareTo(y.Data!.Entity?.Lv ?? 1);

        protected static int CompareRarity(ZPilotGridItemData x, ZPilotGridItemData y) => x.Data!.Design.Rarity.CompareTo(y.Data!.Design.Rarity);

        protected static int CompareStar(ZPilotGridItemData x, ZPilotGridItemData y) => (x.Data!.Entity?.Star ?? 0).CompareTo(y.Data!.Entity?.Star ?? 0);

        protected static int CompareType(ZPilotGridItemData x, ZPilotGridItemData y) => GetTypeScore(x.Data!.Design.Label).CompareTo(GetTypeScore(y.Data!.Design.Label));

        protected static int CompareTotalDPS(ZPilotGridItemData x, ZPilotGridItemData y) => x.Data!.TotalDPS.CompareTo(y.Data!.TotalDPS);

        /// <summary>
        /// Ascending order runs from other labels (0) over Speed (1) up to Gun (5).
        /// </summary>
        private static int GetTypeScore(AirplaneLabel label) => label switch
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
    /// None and unknown values get the method without a first comparison, which moves only empty
    /// cells and pilots who haven't joined.
    /// </summary>
    public static SortMethodBase GetSortMethod(SortType sortType, bool isAscending) => sortType switch
    {
        SortType.Level => new SortMethodLevel(isAscending),
        SortType.Rarity => new SortMethodRarity(isAscending),
        SortType.Star => new SortMethodStar(isAscending),
        SortType.Type => new SortMethodType(isAscending),
        SortType.TotalDPS => new SortMethodTotalDPS(isAscending),
        _ => new SortMethodNormal(isAscending),
    };

    public sealed class SortMethodNormal(bool up) : SortMethodBase(up) { protected override Comparison<ZPilotGridItemData>? FirstMethod => null; }

    public sealed class SortMethodLevel(bool up) : SortMethodBase(up) { protected override Comparison<ZPilotGridItemData> FirstMethod => CompareLevel; }

    public sealed class SortMethodRarity(bool up) : SortMethodBase(up) { protected override Comparison<ZPilotGridItemData> FirstMethod => CompareRarity; }

    public sealed class SortMethodStar(bool up) : SortMethodBase(up) { protected override Comparison<ZPilotGridItemData> FirstMethod => CompareStar; }

    public sealed class SortMethodType(bool up) : SortMethodBase(up) { protected override Comparison<ZPilotGridItemData> FirstMethod => CompareType; }

    public sealed class SortMethodTotalDPS(bool up) : SortMethodBase(up) { protected override Comparison<ZPilotGridItemData> FirstMethod => CompareTotalDPS; }
}
