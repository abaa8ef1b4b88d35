/*
 * Turns reward rows from the design sheets into amounts and item entries. getGiveScope builds the
 * entries of a scope row and reads their amounts through getNumberMethod; getGiveItemArray can
 * then put the show icon into the first entry, its amount scaled by MultiplyNumberMethod, and
 * CombineMultiGiveNumberMethod condenses entries into one amount. Unsupported kinds are logged and
 * give None, 0 or an empty list, but a missing scope row throws.
 */
using Zentor.Core;
using Zentor.Design;
using Case = Zentor.Design.NumberMethod.CatOneofCase;

namespace Zentor.Game.Rules;

/// <summary>
/// Lists the items and amounts that a reward can give. The id parameter of the methods is the reward's and is used only for the log.
/// </summary>
public sealed class ZParseGive
{
    private ZParseGive() { }

    public static ZParseGive Instance { get; } = new();

    public ZGiveNumberMethod getNumberMethod(long id, NumberMethod? method)
    {
        switch (method?.CatCase)
        {
            case Case.Value:
                return ZGiveNumberMethod.Of(method.Value);
            case Case.MM:
                return ZGiveNumberMethod.Range(method.MM.Min, method.MM.Max);
            case Case.NW:
                // An empty weight list counts as the number -1, because Min and Max throw on an
                // empty sequence. Numbers 2, 5 and 3 give the range 2 to 5.
                IEnumerable<long> numbers = method.NW.WL.Select(weight => weight.N).DefaultIfEmpty(-1);
                // Range marks its result as MM, so the kind is set back to NW here.
                return ZGiveNumberMethod.Range(numbers.Min(), numbers.Max(), method.NW) with { _case = Case.NW };
            default:
                Log.Info($"GiveID={id} targetNumberMethod.CatCase");
                return new ZGiveNumberMethod(Case.None, 0, new MinMax(), null);
        }
    }

    public long getGiveShowType(long id, GiveShowType show)
    {
        switch (show.CatCase)
        {
            case GiveShowType.CatOneofCase.Item:
                return show.Item;
            case GiveShowType.CatOneofCase.IconKTNum:
                return show.IconKTNum;
            case GiveShowType.CatOneofCase.IconMultiply:
                return show.IconMultiply;
            default:
                Log.Info($"GiveID={id} unsupported GiveShowType.Cat {show.CatCase}");
                return 0;
        }
    }

    public List<ZGiveItem> getGiveScope(long id, long _GiveScopeID)
    {
        if (!ZentorDocument.Instance!.GiveScopePro.TryGetValue(_GiveScopeID, out GiveScopePro? scope))
            throw new ArgumentException($"missing GiveScopeID reference #{_GiveScopeID}");
        switch (scope.ScopeTypeCase)
        {
            case GiveScopePro.ScopeTypeOneofCase.OS:
                return [.. scope.OS.List.Select(thing => new ZGiveItem(thing.ID, getNumberMethod(id, thing.NM), thing.Prob))];
            case GiveScopePro.ScopeTypeOneofCase.CS:
                return [new ZGiveItem(0, getNumberMethod(id, scope.CS.NM), scope.CS.Prob)];
            default:
                Log.Info($"GiveID={id} unsupported dGiveScope.ScopeTypeCase {scope.ScopeTypeCase}");
                return [];
        }
    }

    /// <summary>Replaces the first item by the icon with which the reward is shown.</summary>
    public void getGiveItemArray(long id, GiveShowType show, ZGiveNumberMethod method, List<ZGiveItem> items)
    {
        if (show.CatCase == GiveShowType.CatOneofCase.Item)
            return;
        long icon = getGiveShowType(id, show);
        if (show.CatCase == GiveShowType.CatOneofCase.None || items.Count == 0)
            return;
        // ZGiveItem is a struct, so the changed copy must be written back into the caller's list.
        // Its Prob stays.
        items[0] = items[0] with { ItemID = icon, GiveNumberMethod = MultiplyNumberMethod(id, method, items[0].GiveNumberMethod) };
    }

    /// <summary>
    /// Multiplies smallest by smallest and largest by largest, and keeps the weights of target, not
    /// those of source. Value 3 by range 2 to 5 gives 6 to 15; range 2 to 5 by range 1 to 3 gives 2
    /// to 15. A range product has kind MM, even when an operand was NW.
    /// </summary>
    public ZGiveNumberMethod MultiplyNumberMethod(long id, ZGiveNumberMethod target, ZGiveNumberMethod source)
    {
        MinMax by = target._minMax, range = source._minMax;
        if (target._case == Case.Value)
            return source.IsRange
                ? ZGiveNumberMethod.Range(target._value * range.Min, target._value * range.Max, target._numWeightArray)
                : ZGiveNumberMethod.Of(target._value * source._value, target._numWeightArray);
        if (target.IsRange)
            return source.IsRange
                ? ZGiveNumberMethod.Range(by.Min * range.Min, by.Max * range.Max, target._numWeightArray)
                : ZGiveNumberMethod.Range(by.Min * source._value, by.Max * source._value, target._numWeightArray);
        Log.Info($"GiveID={id} unsupported NumberMethod.Cat {target._case}");
        return new ZGiveNumberMethod(Case.None, 0, new MinMax(), target._numWeightArray);
    }

    /// <summary>The range from the smallest to the largest amount of the items.</summary>
    public ZGiveNumberMethod CombineMultiGiveNumberMethod(IEnumerable<ZGiveItem> items)
    {
        // A negative low means that no amount was seen yet, so the next one replaces it. Value 3,
        // then range 2 to 5, gives low 3, then 2, and high 5.
        long low = -1, high = 0;
        foreach (ZGiveNumberMethod method in items.Select(item => item.GiveNumberMethod))
        {
            if (method._case == Case.None)
            {
                Log.Info($"CombineMultiGiveNumberMethod unsupported NumberMethod.Cat {method._case}");
                continue;
            }

            (long least, long most) = method.IsRange ? (method._minMax.Min, method._minMax.Max) : (method._value, method._value);
            low = low < 0 ? least : Math.Min(low, least);
            high = Math.Max(high, most);
        }

        // Without a usable amount low is still -1. Raised to 0 it equals high, and the result is
        // the plain value 0.
        low = Math.Max(low, 0);
        return ZGiveNumberMethod.Range(low, high) is var range && low == high ? range with { _case = Case.Value, _value = low } : range;
    }
}
