using Zentor.Design;

namespace Zentor.Workbench.Checks;

/// <summary>Prices that can't be paid, and rewards that give nothing without a word.</summary>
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
            foreach (IDNumber price in cost.OC?.ID.Where(price => price.Number < 0) ?? [])
                yield return $"GiveCost {id}: {price.ID} costs {price.Number}";
        }

        foreach ((long id, GiveScopePro scope) in document.GiveScopePro)
        {
            foreach (NumberMethod number in (scope.OS?.List.Select(one => one.NM) ?? []).Append(scope.CS?.NM).OfType<NumberMethod>())
                if (number.MM is { } span && span.Min > span.Max)
                    yield return $"GiveScopePro {id}: its least amount, {span.Min}, is above its most, {span.Max}";
            if (scope.CS is { } filter && !filter.RowsOf(document, scope.Table).Any())
                yield return $"GiveScopePro {id}: {scope.Table} has no row with {string.Join(", ", filter.CV.Select(column => $"{column.C} {column.V}"))}";
        }

        foreach ((long id, Design.Dispatch errand) in document.Dispatch)
            if (errand.Time <= 0 || errand.Number is < 1 or > MostPlaces)
                yield return $"Dispatch {id}: it takes {errand.Time} s and {errand.Number} crews; there are 1 to {MostPlaces} places";
    }
}
