using System.Text.Json.Nodes;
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
        CurrencyCollectSourceType ccType = 0, CurrencyUseSourceType cuType = 0, ResourceCollectSourceType rcType = 0, ResourceUseSourceType ruType = 0)
    {
        if (Snapshot == null)
        {
            Log.Error("QVAnalytics.LogResourceFlow(): Called without having a previously made account snapshot! " +
                "Did you forget to call QVAnalytics.MakeAccountSnapshot() properly?");
            return;
        }

        if (AccountSnapshot.Build() is not { } after)
            return;
        new Side("Collected", ccType.ToString(), rcType.ToString(), after.Diff(Snapshot), after).Record();
        new Side("Used", cuType.ToString(), ruType.ToString(), Snapshot.Diff(after), after).Record();
    }

    /// <summary>All gains, or all costs, of a request.</summary>
    private sealed record Side(string Flow, string CurrencySource, string Source, AccountSnapshot Change, AccountSnapshot After)
    {
        private bool IsCollected => Flow == "Collected";

        public void Record()
        {
            Currency("Credits", Change.Credits, After.Credits);
            Currency("Stone_Points", Change.StonePoints, After.StonePoints);
            Currency("Supply_Vouchers", Change.SupplyVouchers, After.SupplyVouchers);
            Currency("Standard_Fighter_Plane_Vouchers", Change.StandardFighterPlaneVouchers, After.StandardFighterPlaneVouchers);
            Currency("Advanced_Fighter_Plane_Vouchers", Change.AdvancedFighterPlaneVouchers, After.AdvancedFighterPlaneVouchers);
            Planes();
            Parts("Blueprints", Change.Blueprints, After.Blueprints);
            Parts("Plane_Components_General", Change.PlaneComps, After.PlaneComps);
            Parts("Plane_Components_Level6", Change.PlaneCompsEn, After.PlaneCompsEn);

            // When a mission's reward brings a new level, the level's gift is logged separately.
            bool withLevel = !IsCollected || !Source.EndsWith("_Missions", StringComparison.Ordinal);
            if (withLevel)
                General("Energy", Change.Energy, After.Energy);
            General("Energy_Cannister", Change.EnergyCannisters, After.EnergyCannisters);
            General("Drink_Vouchers", Change.DrinkVouchers, After.DrinkVouchers);
            if (withLevel)
                General("Property_Points", Change.PropertyPoints, After.PropertyPoints, "");
            General("Medal_Gold", Change.MedalGold, After.MedalGold, "");
            General("Medal_Sliver", Change.MedalSilver, After.MedalSilver, "");
            General("Medal_Copper", Change.MedalCopper, After.MedalCopper, "");
            General("Gifts", Change.Gifts, After.Gifts, id => $"{id}");
            General("RD_Resources", Change.RDResources, After.RDResources, id => $"{id}");
            General("Plane_Skins", Change.PlaneSkins, After.PlaneSkins, id => $"{id}");
            General("Skill_Manuals", Change.SkillManuals, After.SkillManuals, id => id switch { 50910002 => "2", 50910003 => "3", _ => "1" });
            General("Experience_Manuals", Change.ExpManuals, After.ExpManuals, id => id switch
            {
                50920002 => "Rocket",
                50920003 => "Missile",
                50920004 => "Armor",
                50920005 => "Engine",
                _ => "Gun",
            });
            if (!IsCollected)
                return;
            foreach ((long pilot, int stars) in Change.WingmanBounds)
                if (stars > 0)
                    LogWingmanBoundLevelUp(pilot, After.WingmanBounds[pilot]);
            if (Change.SeasonLV > 0)
                LogElitePassLevel();
        }

        /// <summary>Logs the gift of a level.</summary>
        public static void LevelUp(string type, int amount, int remaining, string? subType = null) =>
            new Side("Collected", "", nameof(ResourceCollectSourceType.Level_Up), new AccountSnapshot(), new AccountSnapshot()).General(type, amount, remaining, subType);

        private void Currency(string type, int amount, int remaining) => Send("currency", amount, true, new JsonObject
        {
            ["currencyType"] = type,
            ["currencyFlow"] = Flow,
            ["currencySource"] = CurrencySource,
            ["amount"] = amount,
            ["remainingCurrency"] = remaining,
        });

        private void Planes()
        {
            foreach ((long id, int amount) in Change.Planes)
                if (ZentorDocument.Instance?.Airplanes.GetValueOrDefault(id) is { } design)
                    Send("plane", amount, true, new JsonObject
                    {
                        ["planeName"] = SeriesVersion(design.Series, design.Version),
                        ["planeFlow"] = Flow,
                        ["planeSource"] = Source,
                        ["remainingQuantity"] = After.Planes.GetValueOrDefault(id),
                        ["rarity"] = design.Star,
                    });
        }

        private void Parts(string type, Dictionary<long, int> changes, Dictionary<long, int> after)
        {
            foreach ((long id, int amount) in changes)
            {
                if (!after.TryGetValue(id, out int remaining) || ZentorDocument.Instance?.Items.GetValueOrDefault(id) is not { } design)
                    continue;
                bool isGeneral = type == "Plane_Components_General";
                JsonObject parameters = Resource(type, amount, remaining);
                parameters["planeName"] = isGeneral ? design.Series : SeriesVersion(design.Series, design.Version);
                AddPlayer(parameters);
                if (type != "Blueprints")
                    parameters["componentType"] = design.WeaponCategory.ToString();
                if (isGeneral)
                    parameters["enhancementLevel"] = id % 100 / 10;
                Send("plane_resources", amount, false, parameters);
            }
        }

        private void General(string type, Dictionary<long, int> changes, Dictionary<long, int> after, Func<long, string> subType)
        {
            foreach ((long id, int amount) in changes)
                General(type, amount, after.GetValueOrDefault(id), subType(id));
        }

        private void General(string type, int amount, int remaining, string? subType = null)
        {
            JsonObject parameters = Resource(type, amount, remaining);
            AddPlayer(parameters);
            if (subType != null)
                parameters["subType"] = subType;
            Send("general_resources", amount, false, parameters);
        }

        private JsonObject Resource(string type, int amount, int remaining) => new()
        {
            ["resourceType"] = type,
            ["resourceFlow"] = Flow,
            ["resourceSource"] = Source,
            ["amount"] = amount,
            ["remainingQuantity"] = remaining,
        };

        private static void Send(string name, int amount, bool endsWithPlayer, JsonObject parameters)
        {
            if (amount <= 0)
                return; // no difference in this direction
            if (endsWithPlayer)
                AddPlayer(parameters);
            QVAnalytics.Record(name, parameters);
        }
    }
}
