/*
 * Compares the account before and after a request and logs what was gained and what was spent.
 * MakeAccountSnapshot has to run before the request and LogResourceFlow after the account has
 * changed, with the static Snapshot as the link between them. LogResourceFlow subtracts the two
 * snapshots in both directions and gives each difference to a Side, which logs positive amounts
 * and ignores the rest. Bonds and the pass level are progress rather than resources, so the
 * collected side handles them at its end.
 */
using Zentor.Core;

namespace Zentor.Game.Platform;

// Gains and costs of a request, as the difference between two snapshots of the account.
public sealed partial class QVAnalytics
{
    /// <summary>
    /// The snapshot before the request. There is only one: when two requests overlap, both differences are logged with the later one.
    /// </summary>
    public static AccountSnapshot? Snapshot { get; set; }

    /// <summary>Call it just before a request that ends with <see cref="LogResourceFlow"/>.</summary>
    public static void MakeAccountSnapshot() => Snapshot = AccountSnapshot.Build();

    /// <summary>Call it when the request has succeeded and its events were sent.</summary>
    /// <param name="ccType">Source of the gained currencies.</param>
    /// <param name="cuType">Purpose of the spent currencies.</param>
    /// <param name="rcType">Source of the gained items.</param>
    /// <param name="ruType">Purpose of the used items.</param>
    public static void LogResourceFlow(
        CurrencyCollectSourceType ccType = 0, CurrencyUseSourceType cuType = 0,
        ResourceCollectSourceType rcType = 0, ResourceUseSourceType ruType = 0)
    {
        if (Snapshot == null)
        {
            Log.Error("QVAnalytics.LogResourceFlow(): Called without having a previously made account snapshot! "
                + "Did you forget to call QVAnalytics.MakeAccountSnapshot() properly?");
            return;
        }

        // A snapshot can't be built without the data it needs, and then neither gains nor costs
        // are logged.
        if (AccountSnapshot.Build() is not { } after)
            return;
        // The same two snapshots are subtracted in opposite order, so that a gain is positive here
        // and a cost is positive in the next line. When credits go from 500 to 380, this side sees
        // -120 and skips it, and the other logs 120 used with 380 remaining. The enum names become
        // the logged text, so renaming a member changes the data; an argument left out is logged
        // as the enum's zero value.
        new Side(FlowType.Collected, $"{ccType}", $"{rcType}", after - Snapshot, after).Record();
        new Side(FlowType.Used, $"{cuType}", $"{ruType}", Snapshot - after, after).Record();
    }

    /// <summary>All gains, or all costs, of a request.</summary>
    private sealed record Side(FlowType Flow, string CurrencySource, string Source, AccountSnapshot Change, AccountSnapshot After)
    {
        public void Record()
        {
            Currency(CurrencyType.Credits, Change.Credits, After.Credits);
            Currency(CurrencyType.Stone_Points, Change.StonePoints, After.StonePoints);
            Currency(CurrencyType.Supply_Vouchers, Change.SupplyVouchers, After.SupplyVouchers);
            Currency(CurrencyType.Standard_Fighter_Plane_Vouchers, Change.StandardFighterPlaneVouchers, After.StandardFighterPlaneVouchers);
            Currency(CurrencyType.Advanced_Fighter_Plane_Vouchers, Change.AdvancedFighterPlaneVouchers, After.AdvancedFighterPlaneVouchers);
            Planes();
            Parts(PlaneResourceType.Blueprints, Change.Blueprints, After.Blueprints);
            Parts(PlaneResourceType.Plane_Components_General, Change.PlaneComps, After.PlaneComps);
            Parts(PlaneResourceType.Plane_Components_Level6, Change.PlaneCompsEn, After.PlaneCompsEn);

            // When a mission's reward brings a new level, the level's gift is logged separately.
            bool withLevel = Flow == FlowType.Used || !Source.EndsWith("_Missions", StringComparison.Ordinal);
            // LogPlayerLevelUp logs energy and property points with Level_Up as their source, and
            // counting them here too would double them. The test goes by the end of the source's
            // name: Campaign_Missions leaves them out, Story_Reward keeps them. Costs are always
            // logged, such as the energy that a mission takes.
            if (withLevel)
                General(GeneralResourceType.Energy, Change.Energy, After.Energy);
            General(GeneralResourceType.Energy_Cannister, Change.EnergyCannisters, After.EnergyCannisters);
            General(GeneralResourceType.Drink_Vouchers, Change.DrinkVouchers, After.DrinkVouchers);
            if (withLevel)
                General(GeneralResourceType.Property_Points, Change.PropertyPoints, After.PropertyPoints);
            General(GeneralResourceType.Medal_Gold, Change.MedalGold, After.MedalGold);
            General(GeneralResourceType.Medal_Sliver, Change.MedalSilver, After.MedalSilver);
            General(GeneralResourceType.Medal_Copper, Change.MedalCopper, After.MedalCopper);
            General(GeneralResourceType.Gifts, Change.Gifts, After.Gifts, id => $"{id}");
            General(GeneralResourceType.RD_Resources, Change.RDResources, After.RDResources, id => $"{id}");
            General(GeneralResourceType.Plane_Skins, Change.PlaneSkins, After.PlaneSkins, id => $"{id}");
            // The subtype is the manual's grade, and an id that isn't listed counts as grade 1.
            General(GeneralResourceType.Skill_Manuals, Change.SkillManuals, After.SkillManuals,
                id => id switch { 50910002 => "2", 50910003 => "3", _ => "1" });
            General(GeneralResourceType.Experience_Manuals, Change.ExpManuals, After.ExpManuals, id => id switch
            {
                50920002 => "Rocket",
                50920003 => "Missile",
                50920004 => "Armor",
                50920005 => "Engine",
                _ => "Gun",
            });
            // Bonds and the pass level have no costs. On this side a positive change would mean a
            // drop, and it would be logged as a level-up.
            if (Flow == FlowType.Used)
                return;
            // The keys are design ids, as LogWingmanBoundLevelUp expects. It gets the bond that
            // was reached, not the number of steps: from 2 to 4 logs a single event with 4.
            foreach ((long pilot, int stars) in Change.WingmanBounds)
                if (stars > 0)
                    LogWingmanBoundLevelUp(pilot, After.WingmanBounds[pilot]);
            if (Change.SeasonLV > 0)
                LogElitePassLevel();
        }

        private void Currency(CurrencyType type, int amount, int remaining)
        {
            // Zero means unchanged, and a negative amount belongs to the other side.
            if (amount > 0)
                LogCurrencyFlowRaw($"{type}", $"{Flow}", CurrencySource, amount, remaining);
        }

        private void Planes()
        {
            // An aircraft whose design isn't loaded is skipped, because its name comes from the
            // design. When the last one is gone, the remaining count falls back to 0.
            foreach ((long id, int amount) in Change.Planes)
                if (amount > 0 && ZentorDocument.Instance?.Airplanes.GetValueOrDefault(id) is { } design)
                    LogPlaneFlowRaw(SeriesVersion(design.Series, design.Version), $"{Flow}",
                        Source, After.Planes.GetValueOrDefault(id), (int)design.Star);
        }

        private void Parts(PlaneResourceType type, Dictionary<long, int> changes, Dictionary<long, int> after)
        {
            foreach ((long id, int amount) in changes)
            {
                // An event needs a positive change, a remaining count and a loaded item design;
                // otherwise the part is passed over and the loop goes on.
                if (amount <= 0 || !after.TryGetValue(id, out int remaining)
                    || ZentorDocument.Instance?.Items.GetValueOrDefault(id) is not { } design)
                {
                    continue;
                }

                // General components are named by their series alone, the other parts by series
                // and version.
                string name = type == PlaneResourceType.Plane_Components_General ? design.Series
                    : SeriesVersion(design.Series, design.Version);
                // The last argument is the tens digit of the item id: for an id ending in 45, 45 /
                // 10 gives 4.
                LogPlaneResourcesFlowRaw($"{type}", $"{Flow}", Source, amount,
                    remaining, name, $"{design.WeaponCategory}", (int)(id % 100 / 10));
            }
        }

        private void General(
            GeneralResourceType type, Dictionary<long, int> changes, Dictionary<long, int> after, Func<long, string> subType)
        {
            // One event for each id that has grown on this side; the overload below drops the
            // others. An id that is missing afterwards has 0 remaining.
            foreach ((long id, int amount) in changes)
                General(type, amount, after.GetValueOrDefault(id), subType(id));
        }

        private void General(GeneralResourceType type, int amount, int remaining, string subType = "")
        {
            if (amount > 0)
                LogGeneralResourcesFlowRaw($"{type}", $"{Flow}", Source, amount, remaining, subType);
        }
    }
}
