using Zentor.Core;
using Zentor.Design;
using Zentor.Networking;
using Zentor.Server.State;

namespace Zentor.Server.Rules;

/// <summary>
/// Carries out rows of the sheet Give: takes their price, draws and gives their rewards. All prices and rewards go through here.
/// </summary>
public sealed class Trades(AllDataSheet design, Items items, Random random)
{
    /// <summary>The price of a trade by item. Null when a row is missing: the trade can't be made then.</summary>
    public Dictionary<long, int>? CostOf(long give, int times = 1)
    {
        var cost = new Dictionary<long, int>();
        if (give == 0)
            return cost;
        if (design.Give.GetValueOrDefault(give) is not { } trade)
            return null;
        foreach (long id in trade.GiveCostID)
        {
            if (design.GiveCost.GetValueOrDefault(id) is not { Table: Items.Category } row)
                return null;
            foreach (IDNumber part in row.OC?.ID ?? [])
                cost[part.ID] = checked(cost.GetValueOrDefault(part.ID) + (int)part.Number * times);
        }

        return cost;
    }

    public bool CanPay(Player player, Dictionary<long, int>? cost) =>
        cost is not null && cost.All(part => part.Value >= 0 && items.Held(player, part.Key) >= part.Value);

    public RewardItem[] Pay(Player player, Dictionary<long, int> cost)
    {
        foreach ((long item, int count) in cost)
            items.Take(player, item, count);
        return [.. cost.Select(part => Items.Reward(part.Key, part.Value))];
    }

    /// <summary>Draws and gives the rewards of a row; none for row 0.</summary>
    public RewardItem[] Give(Player player, long give) => Give(player, Draw(give));

    /// <summary>Like <see cref="Give(Player, long)"/>, but equal rewards aren't added up: each parcel shows its own.</summary>
    public RewardItem[] GiveEach(Player player, long give) =>
        Give(player, [.. (design.Give.GetValueOrDefault(give)?.GiveType ?? [])
            .SelectMany(Draw).Select(reward => new RewardItem(reward.What, reward.Count))]);

    public RewardItem[] Give(Player player, RewardItem[] rewards) =>
        [.. rewards.Select(reward => items.Give(player, reward.cid, reward.num))];

    /// <summary>Draws without giving.</summary>
    public RewardItem[] Draw(long give)
    {
        if (give == 0)
            return [];
        if (design.Give.GetValueOrDefault(give) is { } trade)
            return [.. trade.GiveType.SelectMany(Draw).GroupBy(reward => reward.What)
                .Select(same => new RewardItem(same.Key, same.Sum(reward => reward.Count)))];
        Log.Error($"Give {give} is missing: nothing was given");
        return [];
    }

    /// <summary>Draws the rewards of an entry: from each of its listed scopes, or from one of its weighted scopes.</summary>
    private IEnumerable<(CoreID What, int Count)> Draw(GiveType entry)
    {
        for (int left = entry.KT?.NM is { } number ? Number(number) : 1; left > 0; left--)
        {
            IEnumerable<IDNumber> scopes = entry.ST?.CS is { } weighted
                ? [One(weighted.ID, scope => scope.Number)]
                : (entry.ST?.ObjList?.ID ?? []).Select(scope => new IDNumber { ID = scope });
            foreach (IDNumber scope in scopes)
                if (design.GiveScopePro.GetValueOrDefault(scope.ID) is { } row && Draw(row, scope.Number) is { Count: > 0 } found)
                    yield return found;
        }
    }

    /// <param name="weight">The scope's weight, if it was drawn by weight.</param>
    private (CoreID What, int Count) Draw(GiveScopePro scope, double weight)
    {
        string category = scope.Table switch
        {
            nameof(AllDataSheet.Airplanes) => ZDefine.CORE_OBJECT_CATEGORY_AIRPLANE,
            nameof(AllDataSheet.Wingmen) => ZDefine.CORE_OBJECT_CATEGORY_WINGMAN,
            nameof(AllDataSheet.AirplaneSkins) => Items.SkinCategory,
            _ => Items.Category,
        };
        if (scope.OS is { List.Count: > 0 } listed)
        {
            ObjScope chosen = One(listed.List, row => row.Prob);
            return (new CoreID(category, chosen.ID), Number(chosen.NM));
        }

        if (scope.CS is not { } filter)
            return default;
        long[] rows = [.. filter.RowsOf(design, scope.Table)];
        return rows.Length == 0 ? default : (new CoreID(category, OneOf(rows, scope, weight)), Number(filter.NM));
    }

    /// <summary>Draws a row. Rows with raised odds have their own chance, the others share the rest equally.</summary>
    private long OneOf(long[] rows, GiveScopePro scope, double weight)
    {
        ObjExtend[] raised = [.. (scope.GiveScopeExtendID?.ID ?? []).Select(design.GiveScopeExtend.GetValueOrDefault)
            .SelectMany(list => list?.OE?.List ?? []).Where(one => weight > 0 && rows.Contains(one.ID))];
        double left = random.NextDouble() * rows.Length;
        foreach (ObjExtend one in raised)
        {
            left -= one.Prob / weight;
            if (left < 0)
                return one.ID;
        }

        long[] others = [.. rows.Except(raised.Select(one => one.ID))];
        return others.Length > 0 ? others[random.Next(others.Length)] : rows[random.Next(rows.Length)];
    }

    private int Number(NumberMethod? method) => method?.CatCase switch
    {
        NumberMethod.CatOneofCase.Value => (int)method.Value,
        NumberMethod.CatOneofCase.MM => (int)random.NextInt64(method.MM.Min, method.MM.Max + 1),
        NumberMethod.CatOneofCase.NW => (int)One(method.NW.WL, entry => entry.W).N,
        _ => 1,
    };

    /// <summary>Draws an entry by weight; the first one if all weights are 0.</summary>
    private T One<T>(IReadOnlyList<T> entries, Func<T, double> weight)
    {
        double left = random.NextDouble() * entries.Sum(weight);
        foreach (T entry in entries)
        {
            left -= weight(entry);
            if (left < 0)
                return entry;
        }

        return entries[0];
    }
}
