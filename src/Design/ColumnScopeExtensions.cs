using System.Globalization;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Zentor.Design;

/// <summary>Which rows of a sheet a reward is drawn from.</summary>
public static class ColumnScopeExtensions
{
    public static IEnumerable<long> RowsOf(this ColumnScope filter, AllDataSheet document, string table)
    {
        IReadOnlyDictionary<long, IMessage>? sheet = ((IMessageTableCollection<long>)document).GetTable(table);
        if (sheet is null)
            return [];
        // A single pair may also hold the row's id.
        if (filter.CV.Count == 1 && long.TryParse(filter.CV[0].V, NumberStyles.None, CultureInfo.InvariantCulture, out long id)
            && sheet.ContainsKey(id))
        {
            return [id];
        }

        return sheet.Where(row => filter.CV.All(pair => TextOf(row.Value, pair.C) == pair.V)).Select(row => row.Key);
    }

    /// <summary>A field's value as filters write it: for enumerations the value's name without that of the enumeration.</summary>
    private static string TextOf(IMessage row, string column)
    {
        if (row.Descriptor.FindFieldByName(column) is not { IsRepeated: false } field)
            return "";
        object value = field.Accessor.GetValue(row);
        return field.FieldType == FieldType.Enum && field.EnumType.FindValueByNumber((int)value) is { } named
            ? named.Name[(field.EnumType.Name.Length + 1)..]
            : Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
    }
}
