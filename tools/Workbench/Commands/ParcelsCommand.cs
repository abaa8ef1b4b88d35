/*
 * Compares what parcels really yield with their stated odds and with their price. For each kind
 * Run draws many times through Trades, counts the rewards by a label from KindOf and adds up their
 * value in coins from WorthOf. The odds come from the design's weights under the same labels, so
 * both overloads of KindOf must write a kind in the same way.
 */
using System.CommandLine;
using System.Globalization;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.Rules;

namespace Zentor.Workbench.Commands;

/// <summary>Opens parcels by the servers' own rule, not by a copy of the odds.</summary>
public sealed class ParcelsCommand : BenchCommand
{
    /// <summary>
    /// Values are reckoned in coins: a stone counts as 100, and an item without a usable shop offer
    /// as 4 times its selling price.
    /// </summary>
    private const int CoinsForStone = 100, ShopMargin = 4;

    private readonly Option<int> _count = Number("--count", 100_000, "Parcels of each kind");

    public ParcelsCommand() : base("parcels",
        "Opens many parcels of each kind and tells what came out, beside what the odds promise, and what it was worth beside its price") =>
        Add(_count);

    protected override int Run(ParseResult given)
    {
        int count = given.GetValue(_count);
        AllDataSheet data = DocumentBuilder.Build(DocumentBuilder.FindSources());
        // The random numbers have no fixed seed, so results differ a little from run to run.
        var trades = new Trades(data, new Items(data, new Deeds(data, new Conditions(data))), new Random());
        foreach ((long id, Gacha gacha) in data.Gacha)
        {
            long give = gacha.GeneralSetting.GeneralDraw;
            Console.WriteLine($"{data.StringTable.GetValueOrDefault(id * 10 + 1)?.EnUs ?? $"{id}"}, {count} opened");
            var drawn = new Dictionary<string, int>();
            double worth = 0;
            for (int i = 0; i < count; i++)
                foreach (RewardItem reward in trades.Draw(give))
                {
                    // A reward counts once for its kind whatever its number, while its worth is
                    // multiplied by that number.
                    string kind = KindOf(data, reward.cid);
                    drawn[kind] = drawn.GetValueOrDefault(kind) + 1;
                    worth += WorthOf(data, reward.cid) * reward.num;
                }

            // The weights of all the give's types go into one pool, and a kind's odds are its
            // share of the total: weights of 10 and 30 give 25% and 75%.
            IDNumber[] scopes = [.. data.Give[give].GiveType.SelectMany(type => type.ST.CS.ID)];
            double total = scopes.Sum(scope => scope.Number);
            foreach (IGrouping<string, IDNumber> promised in scopes.GroupBy(scope => KindOf(data.GiveScopePro[scope.ID])))
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                    $"  {promised.Key,-32} {100.0 * drawn.GetValueOrDefault(promised.Key) / count,6:N2}%   odds {100 * promised.Sum(scope => scope.Number) / total,6:N2}%"));
            // What the parcel costs is valued by the same rule as its contents, so that the two
            // figures can be compared.
            double price = trades.CostOf(give)!.Sum(part => WorthOf(data, new CoreID(Items.Category, part.Key)) * part.Value);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"  worth {worth / count:N0} coins, price {price:N0}"));
        }

        return 0;
    }

    private static string KindOf(GiveScopePro scope)
    {
        // When a column is named more than once the last value counts; a column that isn't named
        // gives an empty text.
        string Value(string column) => scope.CS.CV.LastOrDefault(pair => pair.C == column)?.V ?? "";
        return scope.Table == nameof(AllDataSheet.Airplanes) ? $"aircraft, {Value("Star")} stars"
            : scope.CS.CV is [{ C: "ID" } one] ? one.V
            : $"{Value("Type")} {Value("Rarity")}";
    }

    /// <summary>
    /// The counterpart for things actually drawn. Tokens go by their ID, as a scope does whose only
    /// condition is an ID; if the texts differ, the drawn share shows as 0%.
    /// </summary>
    private static string KindOf(AllDataSheet data, CoreID what) =>
        what.Category != Items.Category ? $"aircraft, {data.Airplanes[what.ID].Star} stars"
        : data.Items[what.ID] is { Type: ItemType.Token } ? $"{what.ID}"
        : $"{data.Items[what.ID].Type} {data.Items[what.ID].Rarity}";

    /// <summary>The price in the shops; for things that aren't sold, four times what the shops pay for them.</summary>
    private static double WorthOf(AllDataSheet data, CoreID what)
    {
        // The dearer of both prices counts: 300 coins or 5 stones make 500. Aircraft without a
        // price take their selling price divided by 0.3, so 300 becomes 1000.
        if (what.Category != Items.Category)
            return data.Airplanes[what.ID] is var aircraft && aircraft.Coin + aircraft.Stone > 0
                ? Math.Max(aircraft.Coin, aircraft.Stone * CoinsForStone)
                : aircraft.SellingPrice / 0.3;
        // The currencies have fixed values and must leave here, before the search through offers
        // that are themselves priced in them.
        if (what.ID == ZDefine.ITEM_COIN || what.ID == ZDefine.ITEM_STONE)
            return what.ID == ZDefine.ITEM_COIN ? 1 : CoinsForStone;
        // Only offers with a single cost, paid in coins or stones, for a single thing are used,
        // since only there does the price belong to one item. It is taken for each piece: 20
        // stones for 5 pieces give 20 * 100 / 5 = 400 coins.
        double[] prices = [.. from offer in data.ShopItem.Values
                              let give = data.Give[offer.GiveID]
                              where give.GiveCostID.Count == 1 && give.GiveType is [{ ST.ObjList.ID: [var scope] }]
                                  && data.GiveScopePro[scope].OS?.List is [{ } thing] && thing.ID == what.ID
                              let thing = data.GiveScopePro[give.GiveType[0].ST.ObjList.ID[0]].OS.List[0]
                              let price = data.GiveCost[give.GiveCostID[0]].OC.ID[0]
                              where price.ID is ZDefine.ITEM_COIN or ZDefine.ITEM_STONE
                              select price.Number * (price.ID == ZDefine.ITEM_COIN ? 1 : CoinsForStone) / thing.NM.Value];
        // The dearest offer counts, so a cheaper one doesn't lower the value. Without offers a
        // selling price of 25 gives 100.
        return prices.Length > 0 ? prices.Max() : data.Items[what.ID].SellingPrice * ShopMargin;
    }
}
