using Google.Protobuf.Collections;

namespace Zentor.Battle;

/// <summary>Looks rows up in the design document; a row that isn't there is the caller's error and names itself.</summary>
internal static class DesignRows
{
    public static Design.AllDataSheet Document =>
        ZentorDocument.Instance ?? throw new InvalidOperationException("The design document isn't loaded.");

    /// <param name="what">What the error says is missing, such as "Unit reference".</param>
    public static T Row<T>(this MapField<long, T> sheet, long id, string what) =>
        sheet.TryGetValue(id, out T? row) ? row : throw new ArgumentException($"missing {what} #{id}");

    public static bool Holds(this Design.ComparisonOperator comparison, Fixed64 left, Fixed64 right) => comparison switch
    {
        Design.ComparisonOperator.L => left < right,
        Design.ComparisonOperator.Le => left <= right,
        Design.ComparisonOperator.Eq => left == right,
        Design.ComparisonOperator.Ge => left >= right,
        Design.ComparisonOperator.G => left > right,
        _ => false,
    };
}
