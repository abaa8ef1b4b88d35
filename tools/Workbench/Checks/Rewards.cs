/*
 * Looks for costs, rewards and errands in the design document whose numbers or references
 * contradict each other. Faults reads the document once and goes through GiveCost, GiveScopePro,
 * Gacha and Dispatch in turn, yielding faults as the caller asks for them. The tables are judged
 * independently, except that a Gacha is followed through Give to its GiveScopePro and
 * GiveScopeExtend rows.
 */
using Zentor.Design;

namespace Zentor.Workbench.Checks;

/// <summary>Prices that can't be paid, and rewards that silently give nothing.</summary>
public sealed class Rewards : ICheck
{
    private const int MostPlaces = 3;

    public IEnumerable<string> Faults()
    {
        AllDataSheet document = DesignDocument.Read();
        foreach ((long id, GiveCost cost) in document.GiveCost)
        {
            if (cost.Table != "Item")
                yield return $"GiveCost {id}: its Table must be 'Item', not '{cost.Table}': it would cost nothing on the screen, and the servers refuse it";
            // A price of 0 passes, and a row without OC has no prices to check.
            foreach (IDNumber price in cost.OC?.ID.Where(price => price.Number < 0) ?? [])
                yield return $"GiveCost {id}: {price.ID} costs {price.Number}";
        }

        foreach ((long id, GiveScopePro scope) in document.GiveScopePro)
        {
            // Amounts stand in the entries of OS, in CS or in both; OfType drops those that are
            // null. Equal Min and Max are a valid, fixed amount.
            foreach (NumberMethod number in (scope.OS?.List.Select(one => one.NM) ?? []).Append(scope.CS?.NM).OfType<NumberMethod>())
                if (number.MM is { } span && span.Min > span.Max)
                    yield return $"GiveScopePro {id}: its least amount, {span.Min}, is above its most, {span.Max}";
            if (scope.CS is { } filter && !filter.RowsOf(document, scope.Table).Any())
                yield return $"GiveScopePro {id}: {scope.Table} has no row with {string.Join(", ", filter.CV.Select(column => $"{column.C} {column.V}"))}";
        }

        foreach ((long id, Gacha gacha) in document.Gacha)
        {
            foreach (IDNumber entry in document.Give.GetValueOrDefault(gacha.GeneralSetting?.GeneralDraw ?? 0)?.GiveType
                .SelectMany(type => type.ST?.CS?.ID ?? []) ?? [])
            {
                // A missing row and one with an empty filter both end here; past this test,
                // scope.CS can be used without a null check.
                if (document.GiveScopePro.GetValueOrDefault(entry.ID) is not { CS.CV.Count: > 0 } scope)
                    yield return $"Gacha {id}: what GiveScopePro {entry.ID} gives is missing from the odds that are shown, as it has no filter";
                else
                    foreach (ObjExtend raised in (scope.GiveScopeExtendID?.ID ?? [])
                        .SelectMany(list => document.GiveScopeExtend.GetValueOrDefault(list)?.OE?.List ?? []))
                    {
                        // With an entry of 500, a raised value of 500 passes and 400 doesn't. The
                        // raised id must also be among the rows that the filter selects.
                        if (!scope.CS.RowsOf(document, scope.Table).Contains(raised.ID) || raised.Prob < entry.Number)
                            yield return $"Gacha {id}: the odds of {raised.ID} can't be raised to {raised.Prob} within GiveScopePro {entry.ID}, which has {entry.Number}";
                    }
            }
        }

        foreach ((long id, Design.Dispatch errand) in document.Dispatch)
            if (errand.Time <= 0 || errand.Number is < 1 or > MostPlaces)
                yield return $"Dispatch {id}: it takes {errand.Time} s and {errand.Number} crews; there are 1 to {MostPlaces} places";
    }
}
